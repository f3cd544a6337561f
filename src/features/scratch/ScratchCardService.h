// Opens the scratch cards in the player's generation. Of the redesigned one it keeps what the server said last, and
// reports how far the open card has come.
#pragma once

#include "core/VoraSingleton.h"
#include "records/scratch/ScratchCardRecords.h"

namespace objectLogic {
struct HttpAPIError;
}

class ScratchCardService : public VoraSingleton<ScratchCardService> {
 public:
  using Data = std::shared_ptr<objectLogic::NewScratchCardData>;
  using State = objectLogic::ScratchCardState;

  Event<int> ScratchCardAmountUpdated;  // with each answer

  static bool IsScratchCardRedesignEnabled();
  static void ShowScratchCard(bool showPopup);  // false: it waits for its turn

  void Initialize() { RefreshData(); }
  void RefreshData() { GetScratchCardData({}); }
  // The latest caller is answered once: when the pictures have come too, or with none when anything fails.
  void GetScratchCardData(Action<Data> callback);

  bool HasActiveScratchCard() const { return _scratchCardData && _scratchCardData->activeScratchCard; }
  State GetActiveScratchCardState() const;
  bool CanUpgradeScratchCard() const;

  void CollectScratchCard();
  // The player has seen all of it. While another report is on its way this one waits, and so does the next card.
  void DisplayScratchCard();

 private:
  void OnLobbyDataResponse(const Data& data, const objectLogic::HttpAPIError* error);
  void ImportScratchCardData();
  void Answer(const Data& data) { std::exchange(_requestCallback, {})(data); }
  void GiveUp();
  bool IsActiveScratchCardValid() const;
  bool ReportShownCard();
  template <class Command>
  void Report(const char* doing, Action<> onFailed);
  void ScratchCardUpdateResponse();

  Data _scratchCardData;
  std::string _shownCard;  // its id, until the server has heard of it
  Action<Data> _requestCallback;
  int _requests = 0;  // only the answer to the latest counts
  bool _isReporting = false, _waitingForServerData = false;
  static constexpr double FirstPause = 10;
  double _pause = FirstPause;  // before the next try
  Job _nextTry;
};
