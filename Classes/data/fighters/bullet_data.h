#pragma once
#include "Classes/data/obj_data.h"

/// An attack. Melee attacks are bullets that don't fly. Times are in seconds, FLT_MAX = for ever.
class QZBulletData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = BULLET_DATA;
  static const Fields<QZBulletData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  /// Stores the factor under 100 × the number of the mask's bit, plus the key.
  void setSpecialFactorByType(unsigned typeMask, unsigned short key, float factor);

  /// A range of frames: its first and last index, and how often it plays.
  struct AniSubPart {
    int first = 0, second = 0, third = 0;
    auto parts() { return std::tie(first, second, third); }
  };

  unsigned resource_id = 0;      ///< 0: the pictures are named after the id
  unsigned bulletType = 0x804a;  ///< bits
  int attackType = 0;
  QZCookedNum<float> effectValue;
  std::map<unsigned, float> specialFactors;
  Point offset;
  float launchDelay = 0;
  unsigned boudingCount = 0;   ///< the number of valid `boudings`
  std::vector<Rect> boudings;  ///< the hitbox of each frame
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
  unsigned buffCount = 0;  ///< the number of valid ids in `buffIDList`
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

/// A temporary effect on a fighter.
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
  int launch_times = 0;  ///< INT_MAX = for ever
  bool visible = true, launch_instantly = true, is_behind_target = false;
  unsigned stackVolume = 0;
  Point offset;
};
