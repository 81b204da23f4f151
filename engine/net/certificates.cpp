#include "engine/net/certificates.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

namespace engine {
namespace {

/// Returns the content of all certificate files.
std::string readAll() {
  std::string all;
  for (const char* folder : {"/apex/com.android.conscrypt/cacerts", "/system/etc/security/cacerts"}) {
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(folder, none)) {
      std::ifstream file(entry.path(), std::ios::binary);
      all.append(std::istreambuf_iterator<char>(file), {}).append("\n");
    }
    if (!all.empty()) break;  // new Android versions have them in the first folder, old ones in the second
  }
  return all;
}

}  // namespace

void trustPhonesCertificates(CURL* curl) {
  static std::string all = readAll();
  if (all.empty()) return;
  curl_blob blob{all.data(), all.size(), CURL_BLOB_NOCOPY};
  curl_easy_setopt(curl, CURLOPT_CAINFO_BLOB, &blob);
}

}  // namespace engine
