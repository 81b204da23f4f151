/*
 * Keeps the device in use, with one that only counts up names as the fallback when none is set.
 */
#include "engine/draw/device.h"

namespace engine {
namespace {

Device* used = nullptr;

}  // namespace

Device& Device::current() {
  static auto* none = new Device;
  return used ? *used : *none;
}

void Device::use(Device* device) { used = device; }

uint32_t Device::newTexture(int, int, const uint8_t*) { return ++last_; }

uint32_t Device::newProgram(std::string_view, std::string_view, std::string&) { return ++last_; }

}  // namespace engine
