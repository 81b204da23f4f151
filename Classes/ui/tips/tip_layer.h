#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/stage/layer.h"

class QZTipLayer;

class QZTipEndDelegate : public virtual Watchable {
 public:
  virtual void tipDestroying(QZTipLayer*) {}
  virtual void tipEnded(QZTipLayer*) {}
};

class QZTipConfig;

/// A short message over the scene. After a delay it fades in, stays for a while and fades out. The global manager shows
/// them: `showGameTip`.
class QZTipLayer : public Layer {
 public:
  enum TIP_TYPE : int {
    TIP_TYPE_NORMAL = 0,      ///< closes at a touch
    TIP_TYPE_UNTOUCHABLE = 1  ///< can't be closed
  };
  static constexpr std::string_view kCommonFrame = "tip_common_bg.png";

  /// `lifeTime` begins after the delay, and is at least 0.4 seconds.
  static QZTipLayer* createWithString(std::string_view text, Color color, float delay, TIP_TYPE type, float lifeTime) {
    return createWithBgFrameName(kCommonFrame, text, color, delay, type, lifeTime);
  }
  static QZTipLayer* createWithBgFrameName(std::string_view bgFrame, std::string_view text, Color color, float delay,
                                           TIP_TYPE type, float lifeTime) {
    return make<QZTipLayer>(bgFrame, text, color, delay, type, lifeTime);
  }
  static QZTipLayer* createWithoutBg(std::string_view text, Color color, float delay, TIP_TYPE type, float lifeTime) {
    return createWithBgFrameName({}, text, color, delay, type, lifeTime);
  }
  /// Creates a tip with a picture, for an item that the player has received.
  static QZTipLayer* createWithIcon(Node* icon, std::string_view text, Color color, float delay, TIP_TYPE type,
                                    float lifeTime);
  static QZTipLayer* createWithConfig(const QZTipConfig* config);

  ~QZTipLayer() override;
  using Layer::init;
  virtual bool init(std::string_view bgFrame, std::string_view text, Color color, float delay, TIP_TYPE type,
                    float lifeTime);
  bool hasColor() const override { return true; }

  QZ_PROPERTY(Weak<QZTipEndDelegate>, getDelegate, setDelegate);
  /// whether the tip swallows touches while it is shown
  QZ_PROPERTY(bool, getSwallowTouch, setSwallowTouch, true);
  void setTipEndCall(std::function<void(QZTipLayer*)> call) { tipEndCall_ = std::move(call); }

  /// Moves up, to make room for a newer tip.
  void tipLineUp();
  void fadeAway();

  bool touchBegan(Touch* touch) override;

 private:
  void end();

  std::function<void(QZTipLayer*)> tipEndCall_;
  bool hasBackground_ = false, fadeStarted_ = false;
};

/// The settings of a tip in a queue.
class QZTipConfig : public Object {
 public:
  static QZTipConfig* create() { return fresh<QZTipConfig>(); }

  QZ_PROPERTY(QZTipLayer::TIP_TYPE, getTipType, setTipType, QZTipLayer::TIP_TYPE_NORMAL);
  QZ_PROPERTY(bool, getHaveBg, setHaveBg);
  QZ_PROPERTY(bool, getSwallowTouch, setSwallowTouch, true);
  QZ_PROPERTY(float, getLifeCycle, setLifeCycle, 2);
  QZ_PROPERTY(float, getDelay, setDelay);
  QZ_PROPERTY(Color, getTipColor, setTipColor);
  QZ_PROPERTY(std::string, getTipContent, setTipContent);
  QZ_PROPERTY(std::string, getBgFrameName, setBgFrameName);  ///< empty = the default background
};
