/*
 * Fills the popups that show the worth of one stamp's duplicates or of a whole collection's. Each
 * initPopup unpacks its own Data, closes if that is missing, and hands a list of stamps and a
 * sentence to the shared Show. Show adds up coins and tickets over the list and decides which of
 * the containers is seen.
 */
#include "features/albums/screens/ConvertPopups.h"

#include "core/Counted.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/albums/StampCollectionService.h"
#include "kit/OnePress.h"

REGISTER_COMPONENT(DuplicatesPopup);
REGISTER_COMPONENT(ConvertStampPopup);
REGISTER_COMPONENT(ConvertAllDuplicateStampsPopup);

void DuplicatesPopup::Show(const objectLogic::StampsAlbumResponse& album, const std::vector<StampPtr>& stamps,
                           const std::string& description) {
  std::int64_t coins = 0, tickets = 0, duplicates = 0;
  for (auto& stamp : stamps) {
    // A stamp without a value of its own gets one by its type: type 5 with 2 duplicates adds 20 *
    // 2 = 40 tickets.
    std::int64_t value = stamp->ticketValue > 0
                             ? stamp->ticketValue
                             : ConvertAllDuplicateStampsPopup::GetStampTicketAmountByType(stamp->stampType);
    // The coin amount is added once per stamp, while the ticket value is multiplied by the
    // duplicates.
    coins += stamp->convertToVoraCoinsAmount.value_or(0);
    tickets += value * stamp->Duplicates();
    duplicates += stamp->Duplicates();
  }
  DescriptionText->Set(description);
  TotalTicketAmountText->Set(ToText(album.tickets, "N0"));
  CoinsAmountText->Set(ToText(coins, "N0"));
  TicketsAmountText->Set(ToText(tickets, "N0") + " x TICKETS");
  bool areBought = album.completed || coins > 0;  // tickets are the claw's, and who has one is led there instead
  CoinsContainer->SetActive(areBought);
  // With no duplicates and no coins, only the held tickets are shown.
  TicketsContainer->SetActive(!areBought && duplicates > 0);
  HeldTickets->SetActive(!areBought);

  auto animator = parentObj->Get<Animator>();
  animator->SetTrigger(START);
  OnOnePress(CloseButton, this, {this, [this, animator] {
                                   DestroyAfterOutro(animator, "Popup_FromTop_Outro", {this, &PopupBase::OnExit});
                                 }});
}

void ConvertStampPopup::initPopup(const AnyData& data) {
  auto given = data.As<Data>();
  if (!given) return DestroyPopup();
  auto& stamp = given->stamp;
  auto picture = StampCollectionService::Instance().IconOf(stamp->fileName);
  // A missing picture is only logged; the popup still opens with its text and amounts.
  if (!picture) log::Error("ConvertStampPopup: Missing stamp sprite for stamp -> " + stamp->name);
  StampGraphics->SetSprite(picture);
  Show(*given->album, {stamp},
       Format("You've collected this Stamp <color=#FFE804>{0:N0} TIMES <color=#FFFFFF>Convert the "
              "<color=#FFE804>{1:N0}<color=#FFFFFF> Extra {2} for:",
              stamp->count, stamp->Duplicates(), Utils::NameFor(stamp->Duplicates(), "Stamp")));
}

void ConvertAllDuplicateStampsPopup::initPopup(const AnyData& data) {
  auto given = data.As<Data>();
  if (!given || !given->collection) return DestroyPopup();
  Show(*given->album, given->collection->stamps,
       Format("You have <color=#FFE804>{0:N0} Duplicate<color=#FFFFFF> {1} in this Collection. Convert "
              "<color=#FFE804>all of the Duplicate Stamps<color=#FFFFFF> for:",
              given->collection->CountDuplicates(), Utils::NameFor(given->collection->CountDuplicates(), "Stamp")));
}

int ConvertAllDuplicateStampsPopup::GetStampTicketAmountByType(int stampType) {
  // Types count from 1, so type 1 gives 1 and type 6 gives 35, while 0 or 7 gives 0.
  constexpr std::array Tickets{1, 2, 3, 4, 20, 35};
  return stampType >= 1 && stampType <= std::ssize(Tickets) ? Tickets[stampType - 1] : 0;
}
