// The small commands of the store.
#pragma once

#include "kit/OpenPopupCommand.h"
#include "network/HttpCommand.h"
#include "records/player/BalanceRecords.h"
#include "records/store/StoreAnswers.h"

// Gives the catalogue as the server knows it. CoinStoreService::GetIAPStoreData puts in the
// platform's prices afterwards.
class RequestIAPStoreCommand : public HttpCommand<objectLogic::IAPStoreResponseItem, RequestIAPStoreCommand> {
  std::string EndPoint() const override;
  http::requestType RequestType() const override { return http::requestType::Cached; }
};

// Takes its question from the caller instead of making one, so the caller can keep the same object
// and repeat it after a new login.
class CollectLoyaltyPunchCardCommand : public HttpCommand<objectLogic::VoraCoinsWin, CollectLoyaltyPunchCardCommand> {
 public:
  using Question = std::shared_ptr<convertableObjects>;
  explicit CollectLoyaltyPunchCardCommand(Question question) : _question(std::move(question)) {}

 private:
  void ModifyHttpRequest(const Request& request) override { request->addRawData(_question); }
  std::string EndPoint() const override;
  FailureTexts Failures() const override {
    return FailureTexts::OfCommand("CollectLoyaltyPunchCardCommand", EndPoint());
  }
  http::requestType RequestType() const override { return http::requestType::Cached; }

  Question _question;
};

// For a button that the server describes, which may name the kind of offer to open at.
class OpenStoreAtLocationCommand : public BasicCommand<> {
 public:
  // The comma stores the value and then returns the command for chaining. An empty optional is
  // allowed.
  OpenStoreAtLocationCommand& With(std::optional<int> offerType) { return _storeOfferType = offerType, *this; }

 private:
  void InternalExecute() override;

  // Left empty it is read as 0. The range is checked when the command runs, not when this is set.
  std::optional<int> _storeOfferType;
};

class OpenPiggyCommand : public OpenPopupCommand<OpenPiggyCommand> {
 public:
  // The chosen wait serves twice in InternalExecute: for opening the popup and for judging whether
  // one is already up or coming.
  OpenPiggyCommand& WithShowLoadingScreen(bool shows = true) {
    return Set(_wait, shows ? Wait::AfterTap : Wait::Unseen);
  }
  OpenPiggyCommand& WithPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }

 private:
  void InternalExecute() override;
  void OnOpened() override;

  // The default for callers that do not ask for a loading screen.
  Wait _wait = Wait::Unseen;
};
