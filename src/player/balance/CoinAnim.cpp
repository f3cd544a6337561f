/*
 * Sends copies of a coin one after another to a shared end point, by default the top bar's coin,
 * and then removes the burst. The base class keeps the schedule and the end point, while its
 * subclasses supply the flight of a single coin and the report of a failure. Landing coins of both
 * kinds advance one common pitch counter, so bursts that overlap climb the same scale.
 */
#include "player/balance/CoinAnim.h"

#include "core/log.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "player/balance/SeenPlace.h"
#include "player/balance/header.h"
#include "shell/scenes/MainCameraFieldView.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(CoinBurst);
REGISTER_COMPONENT(CoinAnim3D);
REGISTER_COMPONENT(CoinAnim);

void RingAsCoinArrives() {
  constexpr double LongestGap = 0.6;  // seconds between coins of one shower
  constexpr int CoinsOfOctave = 14;
  static double last = 0;
  static int coin = 0;
  double now = Clock::Steady();
  // The time of the last arrival is replaced even after a long gap, which restarts the scale at 0.
  // The pitch is 2^(coin/14): step 7 gives about 1.41, step 14 exactly 2, and the coin after that
  // drops back to 1.
  coin = now - std::exchange(last, now) < LongestGap ? (coin + 1) % (CoinsOfOctave + 1) : 0;
  auto sound = GameSounds::instance ? GameSounds::instance->GetControl(SOUNDS_NAMES::other, "hover") : nullptr;
  if (sound && VoraSoundManager::Instance)
    VoraSoundManager::Instance->PlayEffect(sound->audioclip, sound->volume, false,
                                           std::pow(2.0f, static_cast<float>(coin) / CoinsOfOctave));
}

void CoinBurst::OnStart() {
  try {
    if (!endPos && header::instance) endPos = header::instance->GetVoraCoinTr();
    Vec2 destination = SeenPlace(*endPos, GetObject());
    if (Particles) {
      Particles->GetPlace().SetWorldPosition(destination);
      Particles->Play();
    }
    auto sendCoin = [this, destination] {
      auto coin = Object::Copy(Coin, GetObject());
      coin->SetActive(true);
      Fly(coin, destination);
    };
    // A RepeatRate of 0 still sends one coin. The three seconds after the launches outlast the
    // last flight, which takes one second in CoinAnim3D.
    Every({.every = 0.15, .times = std::max(RepeatRate, 1)}, this, sendCoin).OnComplete({this, [this] {
                                                                                           After(3, this, [this] {
                                                                                             GetObject().Destroy();
                                                                                           });
                                                                                         }});
  } catch (const std::exception& error) {
    LogFailure(error);
    GetObject().Destroy();
  }
}

void CoinAnim3D::OnStart() {
  // Subscribed before the base starts the launches, so that a pop-up opening meanwhile redirects
  // the coins still to come; the flag is not cleared again.
  if (PopupManager::Instance)
    PopupManager::Instance->OnPopupSpawned.Add(this, [this](auto&, auto&) { _isNextPageUp = true; });
  CoinBurst::OnStart();
}

void CoinAnim3D::Fly(const Ref<Object>& coin, Vec2 destination) {
  // The next page is there to be read: what is still to come pops up beside the balance.
  if (_isNextPageUp)
    coin->place.SetWorldPosition(destination + Vec2{Random::Float(-40, 180), Random::Float(-230, -110)});
  else if (TrackTransform)
    coin->place.SetWorldPosition(SeenPlace(*TrackTransform, *coin));
  if (auto animator = coin->Get<Animator>()) animator->SetFloat("FlyRandom", RandomNormalized);

  // The coin is thrown out to one side, and the balance draws it in.
  Vec2 start = coin->place.WorldPosition();
  Vec2 thrownTo = start;
  // With RandomNormalized at 0 the sideways throw lies between -120 and 420, with 1 between -420
  // and 120.
  if (!_isNextPageUp) thrownTo += Vec2{Random::Float(-120, 420) - 300 * RandomNormalized, Random::Float(-320, 40)};
  auto follow = [=](double time) {
    float gone = time, left = 1 - gone;
    // A quadratic Bézier curve: at half time the coin is a quarter start, half thrownTo and a
    // quarter destination. Without a throw it runs straight and speeds up.
    coin->place.SetWorldPosition(start * (left * left) + thrownTo * (2 * left * gone) + destination * (gone * gone));
  };
  Tween::Value(coin, 0, 1, 1, follow).Ease(Ease::Linear).OnDone({this, [this, coin] {
                                                                   RingAsCoinArrives();
                                                                   if (Particles) Particles->Emit(5);
                                                                   coin->Destroy();
                                                                 }});
}

void CoinAnim3D::LogFailure(const std::exception& error) const {
  log::Error(std::string("error on CoinAnim > ex: ") + error.what());
}

void CoinAnim::Fly(const Ref<Object>& coin, Vec2 destination) {
  Tween::JumpWorld(coin, destination, 0.5 * MainCameraFieldView::MachineUnit, 1, 0.5).OnDone([coin] {
    Tween::Scale(coin, 0, 0.2);
    RingAsCoinArrives();
  });
}

void CoinAnim::LogFailure(const std::exception& error) const {
  log::Warning("error on CoinAnim > ex: " + ExceptionText(error));
}
