#include "Classes/pets/body/pet_object.h"

#include <algorithm>

#include "Classes/app/account_interfaces.h"
#include "Classes/app/events.h"
#include "Classes/app/sound_manager.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_spr.h"
#include "Classes/world/tokens/token_node.h"

const QZSkilledObj::Family QZPetObject::kFamily{
    .casting = CASTING,
    .approaching = APPROACHING,
    .poses = {{"rest"}, {"walk"}, {"hurt"}, {"jump", false}, {"fall"}, {"die", false}}};

static QZBattleRecordManager& record() { return *QZBattleRecordManager::sharedManager(); }

bool QZPetObject::init(Pet* pet, Scheduler* scheduler, ActionManager* actionManager) {
  const float hp = pet->getHP(), mp = pet->getMP();
  pet_ = pet;
  if (!QZSkilledObj::init(&pet->getData(), scheduler, actionManager)) return false;
  QZGameObj::setLevel(static_cast<unsigned>(pet->getLevel()));
  setHP(hp);
  mp_ = mp;
  pet->setBody(this);
  return true;
}

/// The pet goes on as its body has left it.
void QZPetObject::cleanup() {
  const Ref<Object> alive(this);
  if (pet_->getBody() == this) {
    const float hp = getHP(), mp = mp_;
    pet_->setBody(nullptr);
    pet_->rest(hp, mp, cooldowns());
  }
  QZSkilledObj::cleanup();
  buffs_.reset();
  setBlockApproach(false);
  setBlockStr(false);
}

// --- What it has

QZCookedNum<float>* QZPetObject::getBuffBonus(BONUS bonus) {
  switch (bonus) {
    case HP_BASE:
      return &buffs_.hp;
    case MP_BASE:
      return &buffs_.mp;
    case STR:
      return &buffs_.str;
    case DEF:
      return &buffs_.def;
    case MAG_DEF:
      return &buffs_.magDefRate;
    case CRITICAL:
      return &buffs_.critical;
    case HP_RECOVER:
      return &buffs_.hpRecover;
    case ATTACK:
      return &buffs_.attack;
    case SELF_DAMAGE:
      return &buffs_.selfDamageRate;
    default:
      return nullptr;
  }
}

float QZPetObject::getSumHPBase() const {
  const float hp = std::max(1.f, (pet_->getSumHPBase() + buffs_.hp) * hpRate_);
  record().recordBossMinHPBase(this, hp);
  return hp;
}

float QZPetObject::getSumDef() const {
  const float def = pet_->getSumDef() + buffs_.def;
  record().recordBossMinDef(this, def);
  return def;
}

float QZPetObject::getSumMagDefRate() const {
  const float rate = base_.magDefRate + gain(&PetPropPlus::magDefRate);
  record().recordBossMinMagDef(this, rate);
  return rate;
}

float QZPetObject::getSumCritical() const {
  if (!pet_->isOwned()) return base_.critical;
  const float critical = base_.critical + gain(&PetPropPlus::critical);
  record().recordPetMaxCritical(this, critical);
  return critical;
}

float QZPetObject::getAttackValue() const {
  const float attack = getSumStr() + gain(&PetPropPlus::attack);
  record().recordPetMaxAttackValue(this, attack);
  return attack;
}

float QZPetObject::getCriticalBonusFactor() const {
  constexpr float kUsual = 2;
  const float factor = kUsual + getSumCriticalDamageRate();
  record().recordPetMaxCriticalBonusFactor(this, factor);
  return factor;
}

void QZPetObject::multiplyHpWithRate(float rate) {
  hpRate_ *= rate;
  setHP(getHP() * rate);
}

void QZPetObject::strengthen(QZEnemyBullet& bullet) const {
  bullet.setCriticalRate(getSumCritical());
  bullet.setCriticalBonus(getCriticalBonusFactor());
}

void QZPetObject::increaseMP(float amount, bool showGain, bool showLoss) {
  mp_ = std::clamp(mp_ + amount, 0.f, getSumMPBase());
  if (amount > 0 ? showGain : showLoss) addNumberToken_impl(amount, amount > 0 ? TOKEN_MP : TOKEN_MP_LOST);
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objMPChanged(this);
}

void QZPetObject::scheduleNecessaryObjSelectors() {
  constexpr float kRecoverInterval = 1;
  QZSkilledObj::scheduleNecessaryObjSelectors();
  if (getGameLayer()) scheduleObjSelector(&QZPetObject::recoverSchedule, kRecoverInterval);
}

/// It never dies of that.
void QZPetObject::recoverSchedule(float) {
  if (isDead()) return;
  increaseMP(getSumMPRecover());
  increaseHP(std::max(getSumHPRecover(), 1 - getHP()), false);
}

/// What its pet's news mean for those who look after this body.
void QZPetObject::petChanged(News news) {
  const Weak<QZGameObjDelegate> delegate = getDelegate();
  if (news == NewExp) return delegate ? delegate->objEXPChanged(this) : void();
  const float hp = getHP();
  if (news == NewLevel) QZGameObj::setLevel(static_cast<unsigned>(pet_->getLevel()));
  const bool whole = news != NewAttributes;
  setHP(whole ? getSumHPBase() : std::min(hp, getSumHPBase()));
  mp_ = whole ? getSumMPBase() : std::min<float>(mp_, getSumMPBase());
  if (!delegate) return;
  if (news == NewLevel) delegate->objLevelChanged(this);
  delegate->objHPChanged(this);
  delegate->objMPChanged(this);
}

// --- States

void QZPetObject::setState_impl() {
  const Ref<QZPetObject> alive(this);
  if (getState() == DYING && pet_->isOwned() && !getIsClone()) {
    mp_ = 0;
    pet_->increaseLife(-1);  // with no HP left: badly hurt, or dead
    savedGame().setSaveFlag(SavedGame::SAVE_PETS);
  }
  QZSkilledObj::setState_impl();
  if (getState() == FOLLOWING) followMaster();
}

void QZPetObject::objectWillEnterMap() {
  QZSkilledObj::objectWillEnterMap();
  setGravityEffectEnabled(true);
  setPaceLength(getPetData().pace_len * (1 + gain(&PetPropPlus::paceRate)));
}

void QZPetObject::objectWillEnterTown() {
  QZSkilledObj::objectWillEnterTown();
  setGravityEffectEnabled(false);
  setIsOnTerra(true);
}

// --- What is seen and heard of it

/// "pet/pet_210/pet_210_bo/pet_210_bo.plist".
std::string QZPetObject::sheetOf(const std::string& part) const {
  const std::string name = "pet_" + std::to_string(getResourceNumber());
  return "pet/" + name + "/" + name + "_" + part + "/" + name + "_" + part + ".plist";
}

/// Only a wild one has a bar of its own above it.
QZMovableSpr* QZPetObject::createSpr_impl() {
  return pet_->isOwned() ? make<QZGameSpr>(this) : QZSkilledObj::createSpr_impl();
}

void QZPetObject::showWound() {
  if (!pet_->isOwned()) QZSkilledObj::showWound();
}

void QZPetObject::addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) {
  if (!pet_->isOwned()) return QZSkilledObj::addNumberToken_impl(value, type);
  constexpr Point kAbove{0, 20};
  const int number = static_cast<int>(std::abs(value));
  if (!number || !getGameLayer()) return;
  QZTokenNode* token = type == TOKEN_HEAL      ? _tokenIncreaseHPOnRole(number)
                       : type == TOKEN_MP      ? _tokenIncreaseMPOnRole(number)
                       : type == TOKEN_MP_LOST ? nullptr
                                               : _tokenDamageOnRole(number);
  if (token) showNumberOnMap(token, getGameLayer(), getObjCenter() + kAbove);
}

void QZPetObject::playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) {
  if (type != SFX_HURT) return QZSkilledObj::playEffectSfx_impl(type, sound);
  QZSoundManager::sharedManager()->playSfx("SfxEnemyGetHurt");
}

QZMovableObj::Samples QZPetObject::samplesOf(const Pet& pet) {
  Samples samples;
  QZSoundManager::sharedManager()->preloadSfx(static_cast<int>(pet.getData().base_id * 1000));
  for (const unsigned stage : {pet.getStage(), pet.getStage() + 1}) {
    const Ref<Pet> one(Pet::create(pet.getStageID(stage)));
    const Ref<QZPetObject> body(QZPetFactory::sharedFactory()->createPet(one));
    if (!body) continue;
    body->getSprite(true);
    samples.emplace_back(body);
    for (const auto& sample : body->preloadSkillResource()) samples.push_back(sample);
  }
  return samples;
}
