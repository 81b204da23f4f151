#pragma once
#include <optional>
#include <random>
#include <string_view>
#include <vector>

#include "engine/draw/texture.h"
#include "engine/figures/animated_node.h"
#include "engine/figures/particle_values.h"

namespace engine {

/// Emits many small pictures from the node's position: sparks, smoke, snow. It starts by itself.
class ParticleSystem : public AnimatedNode {
 public:
  /// Reads a property list. Returns null and logs the error if it or its picture is missing or damaged.
  static ParticleSystem* create(std::string_view file);
  /// Creates a new system with the same values.
  ParticleSystem* copy() const;
  ParticleSystem();

  ParticleValues& values() { return values_; }

  void start();                 ///< emits particles for the whole duration
  void stop() { on_ = false; }  ///< emits no more; existing particles live to their end
  void restart();               ///< removes all particles and starts
  bool isOn() const { return on_; }
  size_t getParticleCount() const { return particles_.size(); }

  void update(float seconds) override;
  bool hasColor() const override { return true; }
  void onEnter() override;
  void visit(Canvas& canvas) override;
  void draw(Canvas& canvas) override;

 private:
  struct Particle {
    Point origin;  // position of the system when the particle was emitted
    Point place;   // relative to `origin`
    float life;
    float size, growth;  // `growth` is the change of the size per second
    float spin, spinGrowth;
    ParticleValues::Colors color, colorGrowth;
    Point speed;
    float radial, tangential;
    float angle, turn, radius, radiusGrowth;
  };
  bool initWithFile(std::string_view file);
  void giveOff(float seconds);
  void add(Point origin);
  void move(Particle& particle, float seconds) const;
  /// Returns the position of the system in the space that its particles move in.
  Point origin() const;

  float random() { return 2 * static_cast<float>(random_() - random_.min()) / (random_.max() - random_.min()) - 1; }
  float pick(const Varying<float>& field) { return field.value + field.variance * random(); }

  ParticleValues values_;
  Ref<Texture> texture_;
  std::vector<Particle> particles_;
  bool on_ = true;
  float elapsed_ = 0;
  float due_ = 0;                // number of particles that still have to be emitted
  std::minstd_rand random_;      // separate from the game's random numbers, so that effects can't change a fight
  std::optional<Point> before_;  // position in the last frame; new particles are spread along the way
  Transform parent_;             // transform in the current frame
};

}  // namespace engine
