/*
 * Checks DES, Base64, SHA-256 and MD5 against fixed results, and checks that decryption undoes
 * encryption. A small helper turns hex into raw bytes so that the DES vectors stay readable. The
 * DES calls are tested on raw blocks with mode 0 and on texts with DES_TEXT, whose result is
 * Base64. Below them, deskey, cpkey, usekey and des work on one installed key, so there the order
 * of calls matters.
 */
#include "Classes/lib/ciphers/cipher.h"

#include <gtest/gtest.h>

#include <array>

#include "Classes/lib/ciphers/des.h"
#include "Classes/lib/ciphers/md5.h"
#include "Classes/lib/ciphers/sha256.h"

namespace {

// Two digits make one byte: "85E8" gives 0x85, 0xE8. std::stoi throws if a pair doesn't begin with
// a hex digit.
std::string bytes(std::string_view hex) {
  std::string result;
  for (size_t i = 0; i < hex.size(); i += 2)
    result += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
  return result;
}

TEST(Des, MatchesPublishedTestVectors) {
  struct {
    const char *key, *plain, *cipher;
  } cases[] = {{"133457799BBCDFF1", "0123456789ABCDEF", "85E813540F0AB405"},
               {"0101010101010101", "8000000000000000", "95F8A5E5DD31D900"},
               {"8001010101010101", "0000000000000000", "95A8D72813DAA94D"},
               {"7CA110454A1A6E57", "01A1D6D039776742", "690F5B0D9A26939B"},
               {"0131D9619DC1376E", "5CD54CA83DEF57DA", "7A389D10354BD271"}};
  for (auto& [key, plain, cipher] : cases) {
    EXPECT_EQ(qzDesEncrypt(bytes(key), bytes(plain), 0), bytes(cipher)) << key;
    EXPECT_EQ(qzDesDecrypt(bytes(key), bytes(cipher), 0), bytes(plain)) << key;
  }
  // DES ignores the lowest bit of each key byte. The second key differs from the first in nothing
  // else: 'a' (0x61) became '`' (0x60), while 'c' stayed.
  EXPECT_EQ(qzDesEncrypt("abcdefgh", "12345678", 0), qzDesEncrypt("`ccedggi", "12345678", 0)) << "parity bits";
}

TEST(Des, AnInstalledKeyCanBeSavedAndRestored) {
  const auto* first = reinterpret_cast<const unsigned char*>("firstkey");
  const auto* other = reinterpret_cast<const unsigned char*>("otherkey");
  std::array<uint32_t, 32> kept;
  std::array<unsigned char, 8> wanted{}, got{};
  deskey(first, 0);
  cpkey(kept.data());
  des(got.data(), wanted.data());
  // Replaces the installed key, so that the last des can match the first only if usekey really
  // brings the saved one back.
  deskey(other, 1);
  usekey(kept.data());
  des(got.data(), got.data());
  EXPECT_EQ(got, wanted);
}

TEST(Cipher, DecryptionRestoresTheText) {
  // The 13 bytes are padded to two blocks; these 16 bytes make 24 Base64 characters, two of them
  // '='.
  EXPECT_EQ(qzDesEncrypt("12345678", R"({"code":1000})", DES_TEXT), "FRaS30PNLKW6w56rzsj4AQ==");
  // The lengths lie around the block size of 8. An empty text must still give a padded block,
  // because decryption refuses an empty secret.
  for (size_t length : {0, 1, 7, 8, 9, 1000}) {
    const std::string text(length, 'x');
    const auto secret = qzDesEncrypt("12345678", text, DES_TEXT);
    EXPECT_EQ(qzDesDecrypt("12345678", *secret, DES_TEXT), text) << length;
  }
}

TEST(Cipher, InvalidInputIsRefused) {
  // In order: nothing, padding alone, three bytes that fill no block, one and two missing '=', a
  // character outside the alphabet, and '=' in the middle.
  for (const char* damaged : {"", "=", "FRaS", "FRaS30PNLKW6w56rzsj4AQ=", "FRaS30PNLKW6w56rzsj4AQ",
                              "FRaS30PN*KW6w56rzsj4AQ==", "FRaS=0PNLKW6w56rzsj4AQ=="})
    EXPECT_FALSE(qzDesDecrypt("12345678", damaged, DES_TEXT)) << damaged;
  EXPECT_FALSE(qzDesEncrypt("short", "12345678", DES_TEXT));
  // Mode 0 doesn't pad, so these 14 bytes are refused.
  EXPECT_FALSE(qzDesEncrypt("12345678", "no whole block", 0));
}

TEST(Cipher, Base64) {
  const std::pair<std::string, std::string> cases[] = {
      {"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
      {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {std::string("\0\xff", 2), "AP8="}};
  for (auto& [plain, text] : cases) {
    EXPECT_EQ(base64_encode(plain), text);
    EXPECT_EQ(base64_decode(text), plain);
  }
  EXPECT_EQ(base64_decode("Zm9v\r\nYg==\n"), "foob");
}

TEST(Sha256Test, MatchesPublishedTestVectors) {
  // The last text has 56 bytes. With the end mark and the eight-byte length it no longer fits into
  // one block of 64, so the padding needs a second.
  const struct {
    const char *text, *digest;
  } cases[] = {{"", "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855"},
               {"abc", "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"},
               {"abcdbcdecdefdefgefghfghighijhijkijkljklmklmnlmnomnopnopq",
                "248d6a61d20638b8e5c026930c3e6039a33ce45964ff2167f6ecedd419db06c1"}};
  for (const auto& [text, digest] : cases) {
    Sha256 sum;
    sum.update(text);
    EXPECT_EQ(sum.finish(), digest);
  }
}

TEST(Md5, MatchesPublishedTestVectors) {
  EXPECT_EQ(qzMd5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(qzMd5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(qzMd5("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
            "57edf4a22be3c955ac49da2e2107b67a");
  // An object that was given no input has no digest, unlike the hash of an empty text above.
  EXPECT_EQ(QZMD5().hexdigest(), "");
}

}  // namespace
