#pragma once
#include <cstdint>

/// The DES block cipher (FIPS 46-3), which encrypts data tables and network bodies. A key is installed once, then it
/// transforms blocks of 8 bytes. Each thread has a key of its own.

/// Installs a key of 8 bytes, whose lowest bits are ignored. Mode 0 encrypts, 1 decrypts.
void deskey(const unsigned char* key, short mode);
/// `in` and `out` may be the same block.
void des(const unsigned char* in, unsigned char* out);

/// Restore or save the installed key in its expanded form of 32 words.
void usekey(const uint32_t* from);
void cpkey(uint32_t* into);
