#pragma once
#include <curl/curl.h>

namespace engine {

/// Loads Android's trusted certificates, since curl doesn't look for them there. Does nothing on other systems.
void trustPhonesCertificates(CURL* curl);

}  // namespace engine
