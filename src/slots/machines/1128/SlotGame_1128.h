// Ruby Sevens: five sevens or more light their jackpot, and the doubled wins of free spins throw coins.
#pragma once

#include "engine/platform/Sound.h"
#include "slots/machines/common/BulbMachine.h"

class SlotGame_1128 : public SevensMachine {
 public:
  // The values run on from 5, so ANY06 is 6 and ANY09 is 9. OnSpinDone casts the server's count
  // straight to this type, so name and number must stay in step.
  enum class JackpotHighlightsTypes { NONE = 0, ANY05 = 5, ANY06, ANY07, ANY08, ANY09 };
  BOOST_DESCRIBE_NESTED_ENUM(JackpotHighlightsTypes, NONE, ANY05, ANY06, ANY07, ANY08, ANY09)

  struct JackpotHighlight {
    JackpotHighlightsTypes Type{};
    Ref<Object> Parent;
    BOOST_DESCRIBE_CLASS(JackpotHighlight, (), (Type, Parent), (), ())
  };

  SlotGame_1128() { _restsLit = true; }

 private:
  static constexpr int SEVEN_SYMBOL = 11;
  static constexpr float LANDED_SOUND_VOLUME = 0.5f;
  static constexpr const char* PLAY_WIN_FAST_TRIGGER = "playwinFast";

  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnReelLand(int reelIndex) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void ShowWinOnCabinet() override;
  void OnShowWinMultiplier() override { CreateCoins(2); }

  void DoubleFreeSpinWins();
  void GreetSevens(int reelKey);
  void CreateCoins(int count);
  void EnableDisableJackpotHighlight(JackpotHighlightsTypes type, bool isOn);

  std::vector<SoundClipPtr> landedSymbolSounds;  // by reel
  // The first entry with the wanted Type and a Parent is switched; the others are left as they
  // are.
  std::vector<JackpotHighlight> JackpotHighlightContainers;
  // The two coin objects may be unset, and then no coins are thrown; the overlay is used without a
  // check.
  Ref<Object> WinBlackOverlay, CoinsTemplate, CoinsTrPos;

  // Kept from OnSpinDone to the next OnSpinBegin, which needs it to switch off the right light.
  JackpotHighlightsTypes currentHighligtType{};
  std::vector<Ref<SpriteRenderer>> winningSymbolSprites;

  BOOST_DESCRIBE_CLASS(SlotGame_1128, (SevensMachine), (), (),
                       (landedSymbolSounds, JackpotHighlightContainers, WinBlackOverlay, CoinsTemplate, CoinsTrPos))
};
