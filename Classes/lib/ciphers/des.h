#pragma once
#include <cstdint>

/// The DES block cipher (FIPS 46-3) under which data tables and network bodies are enciphered. A key
/// is installed once, then 8-byte blocks are transformed with it. Each thread has a key of its own.

/// Mode 0 enciphers, 1 deciphers. The key has 8 bytes, whose lowest bits don't count.
void deskey(const unsigned char* key, short mode);
/// `in` and `out` may be the same block.
void des(const unsigned char* in, unsigned char* out);

/// The installed key, ready for use: 32 words that can be put away and brought back.
void usekey(const uint32_t* from);
void cpkey(uint32_t* into);
