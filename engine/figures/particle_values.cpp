// A particle system is an XML property list. Its keys are the members of ParticleValues, and their names with
// "Variance" for the variances ("life", "lifeVariance"). Numbers are <real> or <integer>, points are arrays of two
// numbers, colours of four from 0 to 255. "position" is 0 (free), 1 (relative) or 2 (grouped), "mode" 0 (gravity) or 1
// (radius). Without "position" it is 0. Any other missing key keeps the default value in particle_values.h. Two more
// keys: "picture", a PNG in the same folder (none = white squares), and "additive", true for additive blending.
//
//   <plist version="1.0"><dict>
//     <key>picture</key><string>spark.png</string>
//     <key>additive</key><true/>
//     <key>life</key><real>0.8</real>
//     <key>gravity</key><array><integer>0</integer><integer>-200</integer></array>
//   </dict></plist>
#include "engine/figures/particle_values.h"

#include <stdexcept>
#include <string>

namespace engine {
namespace {

constexpr float kMaxParticles = 10000;

void take(const Json::Value& value, float& number) {
  number = value.asFloat();
  if (!std::isfinite(number)) throw std::runtime_error("an impossible number");
}

void take(const Json::Value& value, Point& point) {
  take(value[0], point.x);
  take(value[1], point.y);
}

void take(const Json::Value& value, ParticleValues::Colors& colors) {
  for (Json::ArrayIndex i = 0; i < colors.size(); ++i) take(value[i], colors[i]);
}

/// Reads the fields that the property list contains.
struct FieldReader {
  template <class T>
  void operator()(const std::string& name, T& value) const {
    if (!list.isMember(name)) return;
    try {
      take(list[name], value);
    } catch (const std::exception& error) {
      throw std::runtime_error('"' + name + "\": " + error.what());
    }
  }
  template <class T>
  void operator()(const std::string& name, Varying<T>& field) const {
    (*this)(name, field.value);
    (*this)(name + "Variance", field.variance);
  }

  const Json::Value& list;
};

}  // namespace

void ParticleValues::read(const Json::Value& list) {
  const FieldReader field{list};
  float where = 0, how = 0;
  field("position", where);
  field("mode", how);
  position = where == 1 ? Position::relative : where == 2 ? Position::grouped : Position::free;
  mode = how == 1 ? Mode::radius : Mode::gravity;
  field("count", count);
  if (count < 0 || count > kMaxParticles) throw std::runtime_error("an impossible count");
  field("duration", duration);
  field("life", life);
  field("angle", angle);
  field("positionVariance", positionVariance);
  field("startSize", startSize);
  field("endSize", endSize);
  field("startSpin", startSpin);
  field("endSpin", endSpin);
  field("startColor", startColor);
  field("endColor", endColor);
  field("gravity", gravity);
  field("speed", speed);
  field("radialAcceleration", radialAcceleration);
  field("tangentialAcceleration", tangentialAcceleration);
  field("startRadius", startRadius);
  field("endRadius", endRadius);
  field("turn", turn);
}

}  // namespace engine
