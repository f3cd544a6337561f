/*
 * Works out what a sale displays of its promotion. The number of purchases is asked of the server
 * over the socket and turned into marks by the counting rule, while the stamps are picked at once
 * from the lists kept with the player.
 */
#include "selling/sales/SalePromotion.h"

#include "core/log.h"
#include "kit/AskUntilAnswered.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/sales/PrizePopups.h"
#include "records/sales/SaleRequests.h"
#include "records/sales/StampOffers.h"

using objectLogic::PROMO_TYPE;
using enum PROMO_TYPE;

void SalePromotion::AskForCheckMarks(const Shared<objectLogic::promo>& promo, Action<int> onAnswer) {
  auto type = promo ? PROMO_TYPE(promo->type) : PROMO_TYPE{};
  if (type != BUY_X_GET_Y && type != BUY_X_GET_Y_CLAW && type != BUY_X_GET_Y_GUARANTEED_STAMP) return;
  // An error asks again through onFailed. Returning without calling it ends the asking, which is
  // how a closed sale stops it.
  AskUntilAnswered([promo, onAnswer](Action<> onFailed) {
    if (!onAnswer) return;  // the sale has closed
    auto take = [=](std::shared_ptr<convertableObjects> answer, std::shared_ptr<objectLogic::SocketAPIerror> error) {
      if (error) {
        log::Error(error->msg);
        return onFailed();
      }
      if (auto progress = std::dynamic_pointer_cast<objectLogic::promoRes>(answer))
        onAnswer(CountCheckMarks(*promo, progress->length));
    };
    // The listener is set before the request goes out, so that the answer finds it in place.
    socketProvidor::socketDelegate(socketDelegateEnum::GET_PROMO_DATA) = take;
    socketProvidor::emitSocket(socketAPIcommand::GET_PROMO_DATA, std::make_shared<objectLogic::promoID>(promo->id),
                               socketDelegateEnum::GET_PROMO_DATA);
  });
}

// Where gifts come again and again, the marks start anew after each, until the last.
int SalePromotion::CountCheckMarks(const objectLogic::promo& promo, int purchases) {
  auto type = PROMO_TYPE(promo.type);
  if (type != BUY_X_GET_Y_CLAW && type != BUY_X_GET_Y_GUARANTEED_STAMP) return purchases;
  // With a rate of 3 and a limit of 2, all is 6: the sixth purchase shows 6 marks and not 6 % 3 =
  // 0. The product is taken in 64 bits so that two large numbers can't overflow. A limit of 0 sets
  // no cap, and the marks go on starting anew.
  std::int64_t all = std::int64_t(promo.giftRate) * promo.giftLimit;
  if (promo.giftRate > 0 && promo.giftLimit > 0 && purchases >= all) return static_cast<int>(all);
  // This has to come before the remainder below, which would otherwise divide by zero.
  if (promo.giftRate == 0) return purchases;
  return promo.giftRate == -1 ? 0 : purchases % promo.giftRate;
}

// First those that the player lacks.
StampPictures SalePromotion::ChooseStamps(const Shared<objectLogic::promo>& promo) {
  constexpr int Most = 10;
  auto stamps = GameState::user->guaranteedStampsSales;
  if (!promo || PROMO_TYPE(promo->type) != BUY_X_GET_Y_GUARANTEED_STAMP || !stamps || !stamps->missing ||
      !stamps->existing)
    return {};
  int wanted = std::min(promo->totalGuaranteedStamps, Most);
  StampPictures chosen;
  auto take = [&](auto& list, int upTo) {
    for (auto& stamp : list)
      if (std::ssize(chosen) < upTo) chosen.emplace_back(stamp.stampId, stamp.enabledImg);
  };
  // Both calls measure the whole of chosen, so the second tops up what the first left open. With 5
  // wanted and at most 2 missing ones, 2 missing stamps are followed by up to 3 existing. Short
  // lists give fewer.
  take(*stamps->missing, std::min(wanted, promo->totalMissingGuaranteedStamps));
  take(*stamps->existing, wanted);
  return chosen;
}
