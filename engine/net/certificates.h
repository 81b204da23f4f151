#pragma once
#include <curl/curl.h>

namespace engine {

/// Android keeps the certificates that it trusts where curl doesn't look. Elsewhere this changes nothing.
void trustPhonesCertificates(CURL* curl);

}  // namespace engine
