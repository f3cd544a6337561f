// The jackpots above the reels. Between two words of the server they creep upwards, so that they look alive.
#pragma once

#include <optional>

#include "engine/content/Designed.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "ui/AnyData.h"

namespace objectLogic {
struct SlotsInitGameResponse;
}

enum class JACKPOT_TYPE { CLASSIC = 1, MINORMAJORGRAND = 2 };
BOOST_DESCRIBE_ENUM(JACKPOT_TYPE, CLASSIC, MINORMAJORGRAND)

// What all kinds do: they tick, and show whether the bet is high enough to win them.
class JackpotMeter : public Designed {
 public:
  void ShowNotice();
  virtual std::vector<Ref<Text>> GetJackpotAmountTexts() const = 0;
  std::int64_t LeastBetFor(std::size_t meter) const;  // of those texts; 0: any bet wins it

 protected:
  using Settings = objectLogic::SlotsInitGameResponse;

  void OnCreated() override;
  virtual void SetUp(const Settings& settings) = 0;
  virtual void Update(const AnyData& jackpot, const AnyData& linked) {}
  void StartTicking(Action<> tick);
  void AskForBet(std::int64_t minimum);
  void HideNotice();
  virtual void ShowLock(bool isLocked);  // at the start, and after every change of the bet

  Ref<Object> EnabledJackpot, DisabledJackpot, Notice;
  Ref<Text> NoticeText;
  std::string NoticeTextContent;  // {0} is the lowest bet that can win
  bool locksOnlyHighest = false;

 private:
  void CheckBet();
  void ShowLocksOfLower();
  std::optional<std::int64_t> jackpotMinBetQualified;
  Job JPInterval;
  BOOST_DESCRIBE_CLASS(JackpotMeter, (Designed), (),
                       (EnabledJackpot, DisabledJackpot, Notice, NoticeText, NoticeTextContent, locksOnlyHighest), ())
};

// Jackpots that grow with the bet. One that is linked to other machines comes last.
class JackpotClassic : public JackpotMeter {
 public:
  static inline Ref<JackpotClassic> instance;
  static inline Event<int, std::int64_t> OnUpdateJackpots;  // a meter, and what the server says of it

  std::vector<Ref<Text>> GetJackpotAmountTexts() const override { return JackpotAmountTexts; }

 protected:
  struct Meter {
    std::int64_t base = 0;
    double betMultiplier = 0;
    std::int64_t shown = 0;
  };

  void OnCreated() override;
  void SetUp(const Settings& settings) override;
  void Update(const AnyData& jackpot, const AnyData& linked) override;
  void Tick();
  virtual std::int64_t TargetOf(std::size_t meter, std::int64_t bet) const;

  std::vector<Ref<Text>> JackpotAmountTexts;
  bool doOverrideMeshRendererLayer = true;
  std::vector<Meter> _meters;
  std::int64_t _shownBet = 0;
  BOOST_DESCRIBE_CLASS(JackpotClassic, (JackpotMeter), (), (JackpotAmountTexts, doOverrideMeshRendererLayer), ())
};

// The player's own mini, minor, major and grand jackpots; or one alone, in the place of the grand.
class JackpotPersonal : public JackpotMeter {
 public:
  std::vector<Ref<Text>> GetJackpotAmountTexts() const override {
    return {MiniTexts, MinorTexts, MajorTexts, GrandTexts};
  }

 private:
  struct Meter {
    std::int64_t shown = 0;
    std::int64_t target = 0;  // 0: none
    void Aim(std::int64_t amount);
    void Creep(const Ref<Text>& label, int times = 1);
  };

  void OnCreated() override;
  void SetUp(const Settings& settings) override;
  void Update(const AnyData& jackpot, const AnyData& linked) override;
  void TickAll();

  Ref<Text> MiniTexts, MinorTexts, MajorTexts, GrandTexts;
  Meter _mini, _minor, _major, _grand, _single;
  BOOST_DESCRIBE_CLASS(JackpotPersonal, (JackpotMeter), (), (), (MiniTexts, MinorTexts, MajorTexts, GrandTexts))
};

// The one that all players feed, and of which the server tells by itself.
class JackpotProgress : public JackpotMeter {
 public:
  std::vector<Ref<Text>> GetJackpotAmountTexts() const override { return {JackpotAmountText}; }

 private:
  void OnCreated() override;
  void SetUp(const Settings& settings) override;
  void Tick();
  void OnPush(std::shared_ptr<convertableObjects> data, std::shared_ptr<objectLogic::SocketAPIerror> error);

  Ref<Text> JackpotAmountText;
  std::int64_t currentJackpotAmount = 0, _told = 0, _news = 0;
  BOOST_DESCRIBE_CLASS(JackpotProgress, (JackpotMeter), (), (), (JackpotAmountText))
};
