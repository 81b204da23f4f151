#pragma once
#include "Classes/data/obj_data.h"

/// One attack. A blow is a bullet too, that doesn't fly. Times are in seconds, FLT_MAX = without end.
class QZBulletData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = BULLET_DATA;
  static const Fields<QZBulletData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  /// Stores it under 100 × the place of the mask's one bit, and the key.
  void setSpecialFactorByType(unsigned typeMask, unsigned short key, float factor);

  /// Pictures that the animation shows at the same time.
  struct AniSubPart {
    int first = 0, second = 0, third = 0;
    auto parts() { return std::tie(first, second, third); }
  };

  unsigned resource_id = 0;      ///< 0: the id names its pictures
  unsigned bulletType = 0x804a;  ///< bits
  int attackType = 0;
  QZCookedNum<float> effectValue;
  std::map<unsigned, float> specialFactors;
  Point offset;
  float launchDelay = 0;
  unsigned boudingCount = 0;   ///< how many `boudings` count
  std::vector<Rect> boudings;  ///< where it hits, picture by picture
  Point movingVec;
  float movingDuration = 0, extraLifecycle = 0, collisionDuration = 0;
  bool collideInstantly = true;
  float hurtInterval = 0, hurtImmunityDuration = 0;
  short maxHurtCount = 1, maxBatchHurtCount = 0;
  float aniInterval = 0;
  short aniRepeatTimes = 1;
  float aniPreDelay = 0;
  std::vector<AniSubPart> aniSubPartsInfo;
  float rotationAngle = 0;
  short impulse_type = 0x300;  ///< bits
  Point impulse_strength;
  unsigned buffCount = 0;  ///< how many of `buffIDList` count
  std::vector<unsigned> buffIDList;
  bool needTerraTest = false, needEdgeTest = false;
  float scale_x = 1, scale_y = 1;
  bool streak_enable = false;
  std::string streak_resource;
  float streak_fade = 1, streak_minSeg = 0, streak_stroke = 0;
  int particle_id = 0, particle_pos_type = 2;
  float particle_scale_on_whole_size = -1, particle_emiter_angle = -1, particle_emiter_angle_var = -1;
  short zOrder = -1;
};

/// Something good or bad that a fighter has for a while.
class QZBuffData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = BUFF_DATA;
  static const Fields<QZBuffData>& fields();

  unsigned buff_type = 0;
  bool is_debuff = false;
  unsigned resource_id = 0, icon_id_in_buff_slot = 0;
  std::string introduction;
  QZCookedNum<float> effect_value;
  float duration = 0, launch_interval = 0, ani_interval = .1f;
  int launch_times = 0;  ///< INT_MAX = without end
  bool visible = true, launch_instantly = true, is_behind_target = false;
  unsigned stackVolume = 0;
  Point offset;
};
