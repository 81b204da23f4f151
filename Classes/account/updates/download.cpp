/*
 * Fetches one file in background work and accepts it if its size and SHA-256 match the expected
 * ones. The lambda that Download::init passes to start keeps a matching local file, or else opens
 * the target and lets load run libcurl. Incoming blocks go to Transfer::take, which writes, hashes
 * and counts them in one pass, so the result is judged without reading the file again. Problems
 * travel as text, where an empty string means success.
 */
#include "Classes/account/updates/download.h"

#include <curl/curl.h>

#include <cstdio>
#include <fstream>
#include <memory>
#include <vector>

#include "Classes/lib/ciphers/sha256.h"
#include "Classes/net/addresses.h"
#include "engine/core/log.h"
#include "engine/net/certificates.h"
#include "engine/stage/director.h"

namespace {

constexpr long kConnectSeconds = 10, kSilentSeconds = 20;

struct Transfer {
  const RemoteFile& source;
  std::ofstream file;
  std::atomic<long>& done;
  const std::stop_token stop;
  Sha256 digest;

  size_t take(std::string_view bytes) {
    // Returning 0 for a nonempty block makes libcurl stop with CURLE_WRITE_ERROR. The size is
    // checked before writing: with 90 of 100 bytes done, a block of 20 is refused whole.
    if (stop.stop_requested() || done + static_cast<long>(bytes.size()) > source.size) return 0;
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    digest.update(bytes);
    done += static_cast<long>(bytes.size());
    return file ? bytes.size() : 0;
  }
};

// libcurl passes 1 as the unnamed size, so `count` alone is the number of bytes.
size_t takeBytes(const char* bytes, size_t, size_t count, Transfer* transfer) { return transfer->take({bytes, count}); }
int isStopped(Transfer* transfer, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
  return transfer->stop.stop_requested();
}

/// Downloads the file. Returns the problem, or an empty string after success.
std::string load(Transfer& transfer) {
  if (!isSafeToLoad(transfer.source.url)) return "isn't https";
  const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
  curl_easy_setopt(curl.get(), CURLOPT_URL, transfer.source.url.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl.get(), CURLOPT_REDIR_PROTOCOLS_STR, "https");
  trustPhonesCertificates(curl.get());
  curl_easy_setopt(curl.get(), CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
  // With the next option, gives up when less than 1 byte per second arrives for 20 seconds. A slow
  // but steady download can go on.
  curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, takeBytes);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &transfer);
  curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, isStopped);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, &transfer);
  const CURLcode result = curl_easy_perform(curl.get());
  // Closing flushes buffered bytes, so a full disk may show up as late as here. The stream must be
  // checked after this.
  transfer.file.close();
  if (!transfer.file) return Download::kNoRoom;
  // A write error goes on to the checks below, because `take` also causes it for surplus bytes.
  if (result != CURLE_OK && result != CURLE_WRITE_ERROR) return curl_easy_strerror(result);
  if (transfer.done != transfer.source.size) return "has another size than it should";
  return transfer.digest.finish() == transfer.source.sha256 ? "" : "is not the right file";
}

bool isThere(const RemoteFile& wanted, const std::string& file) {
  std::ifstream bytes(file, std::ios::binary | std::ios::ate);
  if (!bytes || bytes.tellg() != wanted.size) return false;
  bytes.seekg(0);
  Sha256 digest;
  std::vector<char> some(1 << 16);
  // A short last read fails but still has a nonzero gcount(): 100000 bytes arrive as 65536 and
  // 34464, then a read of 0 ends the loop.
  while (bytes.read(some.data(), static_cast<std::streamsize>(some.size())) || bytes.gcount())
    digest.update({some.data(), static_cast<size_t>(bytes.gcount())});
  return digest.finish() == wanted.sha256;
}

}  // namespace

bool Download::init(RemoteFile source, std::string file) {
  start([source = std::move(source), file = std::move(file)](std::atomic<long>& done, std::stop_token stop) {
    if (isThere(source, file)) return std::string();
    Transfer transfer{source, std::ofstream(file, std::ios::binary), done, std::move(stop), {}};
    const std::string problem = load(transfer);
    if (!problem.empty()) {
      std::remove(file.c_str());
      logError("download " + source.url + ": " + problem);
    }
    return problem;
  });
  return true;
}
