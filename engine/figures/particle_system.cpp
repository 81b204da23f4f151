/*
 * Simulates many short-lived pictures and draws them as one batch of quads. Each `update` first
 * moves the particles and removes dead ones, then `giveOff` adds new ones, whose random start and
 * end values `add` turns into changes per second. A particle's place is relative to its origin,
 * and the position setting decides in which space `origin` reports it and how `draw` has to read
 * it.
 */
#include "engine/figures/particle_system.h"

#include <numbers>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/draw/canvas.h"
#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"
#include "engine/files/property_list.h"

namespace engine {
namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

Point direction(float degrees) { return {std::cos(degrees * kRadians), std::sin(degrees * kRadians)}; }

}  // namespace

ParticleSystem::ParticleSystem() {
  static unsigned made = 0;  // each system has its own seed, the same in every run
  // Neighbouring seeds would give nearly the same first numbers, so the factor spreads them. The
  // unsigned product may wrap around.
  random_.seed(++made * 2654435761u);
}

ParticleSystem* ParticleSystem::create(std::string_view file) {
  return makeWith<ParticleSystem>([&](ParticleSystem& system) { return system.initWithFile(file); });
}

// The copy has its own seed and no particles. Of the node's properties, only the blend function is
// taken over here.
ParticleSystem* ParticleSystem::copy() const {
  auto* other = make<ParticleSystem>();
  other->values_ = values_;
  other->texture_ = texture_;
  other->setBlendFunc(getBlendFunc());
  return other;
}

bool ParticleSystem::initWithFile(std::string_view file) {
  const auto list = readPropertyList(file);
  if (!list) return false;
  try {
    values_.read(*list);
    if (list->get("additive", false).asBool()) setBlendFunc(kAdditive);
    const std::string picture = list->get("picture", "").asString();
    if (!picture.empty() && !(texture_ = textures().load(Files::besideFile(file, picture))))
      throw std::runtime_error("its picture " + picture + " is missing or damaged");
  } catch (const std::exception& error) {
    logError("particles " + std::string(file) + ": " + error.what());
    return false;
  }
  return init();
}

void ParticleSystem::start() {
  on_ = true;
  elapsed_ = due_ = 0;
  // Otherwise the first particles would be spread along the way from where the system was when it
  // last emitted.
  before_.reset();
}

void ParticleSystem::restart() {
  particles_.clear();
  start();
}

Point ParticleSystem::origin() const {
  switch (values_.position) {
    case ParticleValues::Position::free:
      return toWorld({0, 0});
    case ParticleValues::Position::relative:
      return getTransform()(Point{});
    case ParticleValues::Position::grouped:
      return {};
  }
  return {};
}

void ParticleSystem::update(float seconds) {
  // A dead particle is replaced by the last one, which avoids shifting the rest. The index stays,
  // because the particle that took its place hasn't been moved yet.
  for (size_t i = 0; i < particles_.size();) {
    move(particles_[i], seconds);
    if (particles_[i].life > 0) {
      ++i;
    } else {
      particles_[i] = particles_.back();
      particles_.pop_back();
    }
  }
  if (on_) giveOff(seconds);
}

void ParticleSystem::giveOff(float seconds) {
  constexpr float kShortest = .01f;
  // A full set is emitted per lifetime: a count of 50 and a life of 2 seconds give 25 per second.
  // Fractions stay in `due_` for later frames, and the lower limit prevents a division by zero.
  due_ += values_.count / std::max(values_.life.value, kShortest) * seconds;
  const Point now = origin(), way = before_.value_or(now) - now;
  // Particles that are due while the system is full are dropped, so they can't come out in a burst
  // later. The random factor lies between 0 (now) and 1 (the last position).
  for (; due_ >= 1; --due_)
    if (particles_.size() < static_cast<size_t>(values_.count)) add(now + way * ((1 + random()) / 2));
  before_ = now;
  elapsed_ += seconds;
  if (values_.duration >= 0 && elapsed_ >= values_.duration) stop();
}

void ParticleSystem::add(Point origin) {
  const ParticleValues& v = values_;
  Particle p{};
  p.life = std::max(0.f, pick(v.life));
  // A size that goes from 8 to 2 in 2 seconds changes by -3 per second. The variance can reduce a
  // life to zero, which must not be a divisor.
  const auto growth = [&](float from, float to) { return p.life > 0 ? (to - from) / p.life : 0; };
  p.origin = origin;
  p.place = {v.positionVariance.x * random(), v.positionVariance.y * random()};
  p.size = pick(v.startSize);
  p.growth = growth(p.size, pick(v.endSize));
  p.spin = pick(v.startSpin);
  p.spinGrowth = growth(p.spin, pick(v.endSpin));
  for (size_t i = 0; i < p.color.size(); ++i) {
    p.color[i] = v.startColor.value[i] + v.startColor.variance[i] * random();
    p.colorGrowth[i] = growth(p.color[i], v.endColor.value[i] + v.endColor.variance[i] * random());
  }
  p.angle = pick(v.angle);
  p.speed = direction(p.angle) * pick(v.speed);
  p.radial = pick(v.radialAcceleration);
  p.tangential = pick(v.tangentialAcceleration);
  p.radius = pick(v.startRadius);
  p.radiusGrowth = growth(p.radius, pick(v.endRadius));
  p.turn = pick(v.turn);
  // Replaces the random place from above, so `positionVariance` has no effect in radius mode.
  if (v.mode == ParticleValues::Mode::radius) p.place = direction(p.angle) * p.radius;
  particles_.push_back(p);
}

void ParticleSystem::move(Particle& p, float seconds) const {
  p.life -= seconds;
  p.size += p.growth * seconds;
  p.spin += p.spinGrowth * seconds;
  for (size_t i = 0; i < p.color.size(); ++i) p.color[i] += p.colorGrowth[i] * seconds;
  if (values_.mode == ParticleValues::Mode::radius) {
    p.angle += p.turn * seconds;
    p.radius += p.radiusGrowth * seconds;
    p.place = direction(p.angle) * p.radius;
    return;
  }
  // At its origin a particle has no outward direction, so radial and tangential acceleration don't
  // act there.
  const Point out = p.place == Point{} ? Point{} : p.place.normalized();
  // A quarter turn counterclockwise from `out`: (1, 0) becomes (0, 1).
  const Point around{-out.y, out.x};
  p.speed += (values_.gravity + out * p.radial + around * p.tangential) * seconds;
  p.place += p.speed * seconds;
}

void ParticleSystem::onEnter() {
  // The system may have been moved while it was off stage, and that way must not be filled with
  // particles.
  before_.reset();
  AnimatedNode::onEnter();
}

void ParticleSystem::visit(Canvas& canvas) {
  // Taken before the base class visits the node, because origins in relative mode are in the
  // parent's space.
  parent_ = canvas.transform();
  AnimatedNode::visit(canvas);
}

void ParticleSystem::draw(Canvas& canvas) {
  if (particles_.empty() || getDisplayedOpacity() == 0) return;
  const Transform& t = canvas.transform();
  const Color tint = getDisplayedColor();
  const float opacity = getDisplayedOpacity() / 255.f;
  // Variance can push a colour out of range, and converting such a float to a byte is undefined.
  const auto part = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.f, 255.f)); };
  Vertex* v = canvas.quads({texture_, getShaderProgram(), getBlendFunc()}, particles_.size());
  for (const Particle& p : particles_) {
    Point center = t(p.place);
    if (values_.position != ParticleValues::Position::grouped) {
      // Swaps the system's current position for the one at emission, but keeps its rotation and
      // scale. With the system at (100, 50) and an origin of (80, 50), a centre at (105, 50)
      // becomes (85, 50).
      const Point system = values_.position == ParticleValues::Position::free ? p.origin : parent_(p.origin);
      center = {center.x - t.tx + system.x, center.y - t.ty + system.y};
    }
    // Half an edge of the square. The angle is negated because spin is clockwise; `up` below is
    // this vector after a quarter turn, also passed through the transform without its translation.
    const Point side = direction(-p.spin) * (std::max(p.size, 0.f) / 2);
    const Point right{t.a * side.x + t.c * side.y, t.b * side.x + t.d * side.y};
    const Point up{t.c * side.x - t.a * side.y, t.d * side.x - t.b * side.y};
    const uint32_t color = premultiplied(
        {part(p.color[0] * tint.r / 255), part(p.color[1] * tint.g / 255), part(p.color[2] * tint.b / 255)},
        part(p.color[3] * opacity));
    const Point corners[] = {center - right - up, center + right - up, center - right + up, center + right + up};
    for (int i = 0; i < 4; ++i)
      *v++ = {corners[i].x, corners[i].y, static_cast<float>(i % 2), i < 2 ? 1.f : 0.f, color};
  }
}

}  // namespace engine
