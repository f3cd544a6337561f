/*
 * Takes a mystery box from the pop-up queue to its prize. The container loads the design for the
 * item's picture number and hands the item to the box inside it, which either shows a price or,
 * when it is ready, opens after a short wait. The free, the bought and the ready box meet in one
 * request; its answer is stored on the player first, then animated, then handed to an end pop-up
 * whose closing also closes the box. A new login in between is answered from what the box has
 * kept: its question and, if it came, the answer.
 */
#include "features/offers/mystery_box/MystBox.h"

#include "core/Counted.h"
#include "core/NumberText.h"
#include "core/Replaced.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "kit/AskOnceMore.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ShowUntilSeen.h"
#include "network/httpAPICommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/User.h"
#include "records/player/LevelRecords.h"
#include "records/vip/VipRecords.h"
#include "selling/purchase/Buy.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(MystBoxParent);

namespace {

constexpr const char *FreeBox = "buyMystBox",  // among the player's entry gifts
    *EndPopup = "MYST_BOX_END_POPUP";

// Looked up by the item's imgIndex less one, so the order counts: imgIndex 1 loads MYSTBOX_0 and
// imgIndex 3 loads MYSTBOX_2. A new design goes at the end.
constexpr std::pair<AssetBundleControllerType, const char*> Designs[] = {
    {AssetBundleControllerType::MYSTBOX_0, "MystBox_MysteriousBox_0"},
    {AssetBundleControllerType::MYSTBOX_1, "MystBox_KingBox_1"},
    {AssetBundleControllerType::MYSTBOX_2, "MystBox_JesterBox_2"}};

bool IsOnTheHouse() {
  return std::ranges::count(GameState::user->entryGifts, FreeBox) > 0;
}

// What the player owns now, though the box may be cleared away before it shows that.
void StorePrize(const objectLogic::MystBoxResponse& answer, const Shared<objectLogic::MystBoxItem>& box) {
  // The number of boxes left also tells ComeAfterLogin whether a box was opened, so an opened one
  // has to leave this list.
  std::erase(GameState::user->mystBox, box);
  IAPManager::NoteUse();
  UIlogic::MystBoxEndPopupDetails details{MYSTBOX_PRIZES(answer.prizeIndex)};
  if (details.Prize == MYSTBOX_PRIZES::WOF && answer.wofObject) GameState::user->AddWOF(answer.wofObject);
  if (details.HasCards()) GameState::user->UpdateScratchCard(answer.numberOfCards);
}

// There may be no slot machine on the screen, and then there is no state to set.
void SetMachineState(SlotState state) {
  if (Slot::instance) Slot::instance->setState(state);
}

// Applies the VIP multiplier to a package's coins. A missing status or a multiplier of zero leaves
// the amount as it is, where a plain product would give 0. With a multiplier of 2, 500,000 coins
// become 1,000,000.
std::int64_t CheckCoins(std::int64_t coins) {
  auto& vip = GameState::user->vipStatus;
  return vip && vip->multiplier > 0 ? (vip->multiplier * coins).ToInt64() : coins;
}

// Empty when the store has no such package. The player's level knows its coins better than the store.
std::string DescribeCoinPackage(int index) {
  auto sold = OfBlock(GameManager::iAPManager->iAPstore->coinsPackage, index).value_or(nullptr);
  if (!sold) return {};
  // The coins come from the level's own package when it has one at this index, while the price
  // below is still the store's.
  auto& level = GameState::user->levelInfo;
  auto ofLevel = level ? OfBlock(level->coinsPackage, index).value_or(nullptr) : nullptr;
  std::int64_t coins = CheckCoins((ofLevel ? ofLevel : sold)->voraCoins);
  // From a billion on the amount is shortened; 999,999,999 is still written out in full.
  std::string words =
      Format("{0} Coins", coins >= 1'000'000'000 ? Utils::ToNumberFormatted(coins, 3) : ToText(coins, "N0"));
  bool isPriced = sold->IAP && !sold->IAP->localizedPriceString.empty();
  return isPriced ? words + Format("\n({0} pckg)", sold->IAP->localizedPriceString) : words;
}

}  // namespace

// ---- The container

void MystBoxParent::checkForMystBox() {
  // Looks at the first box and no further. Both flags are needed: initPopup turns away a box that
  // is not enabled, and Setup shows a price for one that is not ready.
  auto& boxes = GameState::user->mystBox;
  if (boxes.empty() || !boxes.front() || !boxes.front()->isUnity) return;
  boxes.front()->isReadyToUse = boxes.front()->enabled = true;
  Open(boxes.front());
}

void MystBoxParent::Open(const Shared<objectLogic::MystBoxItem>& box) {
  auto request = Popup::New()
                     ->WithName("MYST_BOX")
                     ->WithData(box)
                     ->WithPopupManagerType(PopupManagerType::Slots)
                     ->WithPriority(SlotsPopupPriority::BigWin)
                     ->WithNotification(PopupShowNotification::All);
  OpenPopupFromPackage(
      {.package = AssetBundleControllerType::MYSTBOX_GENERAL, .templateName = "MystBoxParent", .request = request});
}

void MystBoxParent::initPopup(const AnyData& data) {
  auto item = data.As<objectLogic::MystBoxItem>();
  // Picture numbers run from 1 to the number of designs. Zero or a number past the end would read
  // outside the table, so such an item closes the pop-up before anything is loaded.
  if (!item || !item->enabled || item->imgIndex < 1 || item->imgIndex > std::ssize(Designs)) return DestroyPopup();
  // Set before the load starts, so that OnRemoved knows which package to unload even if the pop-up
  // goes before the design has come.
  boxType = Designs[item->imgIndex - 1].first;
  auto place = [this, item](Ref<Object> loaded) {
    // A design whose setup fails takes the whole container down, or the player would be left with
    // a half-made box in the queue.
    if (!Guard("setting up a mystery box",
               [&] { Object::Copy(loaded, GetObject())->Get<UIlogic::MystBox>()->Setup(item, this); }))
      DestroyPopup();
  };
  LoadTemplateFromPackage(boxType, Designs[item->imgIndex - 1].second, {this, place}, {this, &PopupBase::DestroyPopup});
  // The wait sign goes once the copied design is a child of this object.
  ShowWaitOn(GetObject(), [this] { return bool(GetInChildren<UIlogic::MystBox>()); });
}

void MystBoxParent::OnRemoved() {
  // Without a design there is no package to name, and when the world is shutting down nothing is
  // unloaded here.
  if (boxType == AssetBundleControllerType::NONE || !World::IsRunning()) return;
  for (auto package : {boxType, AssetBundleControllerType::MYSTBOX_GENERAL})
    ReferencerProvider::ManagerAssetsBundle()->UnloadBundle(NameOf(package));
}

namespace UIlogic {

REGISTER_COMPONENT(MystBox);

// Opens the pop-up that names the prize. onClosed runs when that pop-up is destroyed, onFailed
// when it could not be opened.
static void OpenEndPopup(const MystBoxEndPopupDetails& details, Action<> onClosed = {}, Action<> onFailed = {}) {
  auto request = Popup::New()
                     ->WithName(EndPopup)
                     ->WithData(details)
                     ->WithPriority(SlotsPopupPriority::MystBox)
                     ->WithPopupDestroyed(onClosed);
  // During play it is forced open, because the box is still on the screen and closes only after
  // this one. After a login there is no box to cover, so it takes its turn.
  OpenPopupFromPackage(
      {.package = AssetBundleControllerType::MYSTBOX_GENERAL,
       .templateName = "MystBoxEndPopUp",
       .request = request,
       .ifOpen = PopupOpener::IfOpen::Again,  // each box has a prize of its own
       .failureTexts =
           {.missing = "Assetbundle controller won't contain MystBoxEndPopUp, make sure the prefabs are uploaded"}},
      details.isAfterLogin ? SHOW_POPUP_STATE::ADD_AND_SHOW : SHOW_POPUP_STATE::FORCE_OPEN, std::move(onFailed));
}

// ---- What it may hold

void MystBox::Setup(const Shared<objectLogic::MystBoxItem>& item, const Ref<MystBoxParent>& container) {
  mystBoxItem = item;
  parent = container;
  SetMachineState(SlotState::showingPopup);
  setBox();
  // A purchase does not answer to OpenBox; the finished box arrives through this event.
  GameManager::iAPManager->onMystBoxComplete.Add(this, &MystBox::OpenBought);
  if (!item->isReadyToUse) return ShowPrice();
  // A ready box can be neither bought nor left. The hidden exit button is also the mark by which
  // OpenBought knows to ignore a purchase.
  Button->GetObject().SetActive(false);
  exitBtn->GetObject().SetActive(false);
  After(3, this, {this, &MystBox::AskForPrize});
}

// Finds the store's entry with the box's id that is on sale now. Even a free box needs such an
// entry, as the search comes before the question whether it is on the house.
void MystBox::ShowPrice() {
  auto& prices = GameManager::iAPManager->iAPstore->mystBoxPrice;
  auto entry = std::ranges::find_if(
      prices, [this](auto& each) { return each && each->id == mystBoxItem->id && each->IAP && each->IAP->Available; });
  if (entry == prices.end()) {
    log::Error("MystBox Price is not available");
    return UnloadAndDestroy();
  }
  OnTheHouseText->SetActive(IsOnTheHouse());
  // The design's text carries the placeholder and is overwritten here, so a second call would find
  // nothing to replace.
  priceText->Set(
      Replaced(priceText->Value(), "{price}", IsOnTheHouse() ? "FREE!" : (*entry)->IAP->localizedPriceString));
}

void MystBox::setBox() {
  auto& prizes = mystBoxItem->prizes;
  auto lines = AvailablePrizes->Children();
  // Lines without a prize, or whose prize has no picture, are hidden. With five lines and three
  // prizes that have pictures, the last two go dark; prizes beyond the last line are not shown.
  for (size_t i = 0; i < lines.size(); ++i) {
    bool isShown = i < prizes.size() && PictureOf(prizes[i]);
    lines[i]->SetActive(isShown);
    if (isShown) ShowPossiblePrize(MYSTBOX_PRIZES(prizes[i]), *lines[i]);
  }
  Utils::PlaySound("reveal_sound", "Sounds/whoosh");
  Utils::PlaySound("myst_box_start", "Sounds/myst_box_start");
}

void MystBox::ShowPossiblePrize(MYSTBOX_PRIZES prize, Object& line) const {
  int cards = mystBoxItem->scratchNum;
  std::string text, multiplier;
  if (prize == MYSTBOX_PRIZES::WOF) {
    text = "Wheel of Fortune \nMultiply BIG WIN";
  } else if (prize == MYSTBOX_PRIZES::COINS) {
    text = DescribeCoinPackage(mystBoxItem->coinsPackage);
    // An empty description means the store does not have that package, so a general name stands in
    // for it.
    if (text.empty()) text = "Coins Package";
  } else if (prize == MYSTBOX_PRIZES::SCRATCHCARD) {
    text = "Scratch Card";
    if (cards > 1) multiplier = "X2";
  } else {
    // What is left is described by its parts, cards and then coins, and a part that is missing is
    // left out. An unset package becomes -1, for which no description is expected.
    if (cards >= 1) text = "x" + Utils::Counted(cards, "Scratch Card");
    if (auto coins = DescribeCoinPackage(mystBoxItem->coinsAndScratchPackage.value_or(-1)); !coins.empty())
      text += "\n+ " + coins;
  }
  line.Find("picture")->Get<Image>()->SetSprite(PictureOf(static_cast<int>(prize)));
  line.Find("text")->Get<Text>()->Set(text);
  line.Find("multiplier")->Get<Text>()->Set(multiplier);
}

// ---- Opening

void MystBox::OpenBox() {
  if (IsOnTheHouse()) {
    GameState::user->RemoveEnteryGift(FreeBox);
    return AskForPrize();
  }
  Buy({.start = [box = mystBoxItem](IAPManager& store) { return store.buyMystBox(box); },
       .buttons = {Button, exitBtn},
       .isSoldOnce = true,
       .onWaiting = {this, &MystBox::OnClick_Close}});
}

void MystBox::OpenBought(const Shared<objectLogic::MystBoxItem>& box) {
  if (!exitBtn->GetObject().IsActive()) return;  // this one is the player's already
  // From here on the bought box counts: its id goes into the request, and it is the one that
  // StorePrize takes off the player's list.
  mystBoxItem = box;
  AskForPrize();
}

void MystBox::AskForPrize() {
  if (mystBoxItem->id == 0) {
    log::Error("OpenMysteriousBoxCommand: Error on command type vorastore/open_mysterious_box, 'id' is ZERO!");
    return OnClick_Close();
  }
  // Listens before the request goes out, so that a login which cuts in while the answer is on its
  // way is noticed too.
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &MystBox::ComeAfterLogin});
  // Kept as a member because ComeAfterLogin may have to put the same question again.
  _question = std::make_shared<objectLogic::OpenMysteriousBoxData>();
  _question->id = mystBoxItem->id;
  // Paying and showing are kept apart. The first holds the item itself and not this box, so it
  // does not need the box on the screen; the second runs the animation.
  Collect<objectLogic::MystBoxResponse>(
      {.endpoint = httpAPICommand::OPEN_MYSTERIOUS_BOX,
       .body = _question,
       .buttons = {Button, exitBtn},
       .pay = [box = mystBoxItem](Answer answer) { StorePrize(*answer, box); },
       .onCollected = {this, &MystBox::showPrize},
       .onFailed = {this, &MystBox::OnClick_Close},
       .failureTexts = FailureTexts::OfCommand("OpenMysteriousBoxCommand", httpAPICommand::OPEN_MYSTERIOUS_BOX)});
}

void MystBox::showPrize(Answer answer) {
  // From now on ComeAfterLogin can tell the prize without asking the server.
  _answer = answer;
  SetMachineState(SlotState::playingwins);
  Button->GetObject().SetActive(false);
  exitBtn->GetObject().SetActive(false);
  chestAnim->SetTrigger("Open");
  openParticles->SetActive(true);
  // Both waits count from the same moment: the picture appears after 1 second and has finished
  // growing and rising at 1.8, and the end pop-up comes at 3.
  After(1, this, [this, answer] {
    PrizeSprite->SetSprite(PictureOf(answer->prizeIndex));
    PrizeSprite->GetObject().SetActive(true);
    Tween::Scale(PrizeSprite->GetObject(), 1, 0.8);
    Tween::MoveLocalBy(PrizeSprite->GetObject(), {0, 60}, 0.8);
    Utils::PlaySound("myst_box_reveal", "Sounds/myst_box_reveal");
  });
  After(3, this, [this, answer] { GivePrize(*answer); });
}

// Amounts are filled in only for prizes that contain them, so a wheel keeps 0 coins and 0 cards
// whatever the answer says. An index without a picture gives a null sprite.
static MystBoxEndPopupDetails DetailsOf(const objectLogic::MystBoxResponse& answer,
                                        const std::vector<SpritePtr>& pictures) {
  MystBoxEndPopupDetails details{MYSTBOX_PRIZES(answer.prizeIndex),
                                 OfBlock(pictures, answer.prizeIndex).value_or(nullptr)};
  if (details.HasCoins()) details.CoinsAmount = answer.coinsPrize;
  if (details.HasCards()) details.ScratchAmount = answer.numberOfCards;
  return details;
}

void MystBox::GivePrize(const objectLogic::MystBoxResponse& answer) {
  using enum MYSTBOX_PRIZES;
  auto details = DetailsOf(answer, Prizes);
  // The check leans on the order of the enum: WOF has to stay the first and COINSANDSCRATCH the
  // last of the prizes that a box can hold.
  if (details.Prize < WOF || details.Prize > COINSANDSCRATCH) {
    log::Error("Could not find prize mystbox index {0}", answer.prizeIndex);
    return UnloadAndDestroy();
  }
  // If the end pop-up cannot be opened, the prize is paid out from the box itself, so the player
  // does not miss it for want of a window.
  OpenEndPopup(details, {this, &MystBox::UnloadAndDestroy}, {this, [=, this] { details.PayOut(GetObject()); }});
}

// A long break closes the box, though nobody has seen yet what it held.
void MystBox::ComeAfterLogin() {
  // Holds its own copy of the pictures, since the box may be gone when this runs. The isAfterLogin
  // mark keeps PayOut from adding the coins a second time.
  auto tell = [pictures = Prizes](const Answer& answer) {
    auto details = DetailsOf(*answer, pictures);
    details.isAfterLogin = true;
    OpenEndPopup(details);
  };
  if (_answer) return ShowAfterLogin(EndPopup, [tell, answer = _answer] { tell(answer); });
  // Remembers the count from before the login and compares it with the one after. Two boxes then
  // and one now means that the server did open it, though its answer was lost.
  auto wasOpened = [boxes = GameState::user->mystBox.size()] { return GameState::user->mystBox.size() < boxes; };
  ShowAfterLogin(EndPopup, AskOnceMore<objectLogic::MystBoxResponse>(httpAPICommand::OPEN_MYSTERIOUS_BOX, _question,
                                                                     tell, wasOpened));
}

// ---- Closing

void MystBox::OnClick_Close() {
  SetMachineState(SlotState::playingwins);
  UnloadAndDestroy();
}

void MystBox::UnloadAndDestroy() {
  // The slide takes 0.2 seconds, in which another press must not start a purchase or a second
  // closing.
  SetButtonsInteractable({Button, exitBtn}, false);
  // The container is captured by itself, so the last step does not reach through this box.
  // Destroying it removes the box with it, and its OnRemoved lets go of the packages.
  Tween::MoveLocalY(GetObject(), 1200, 0.2).Ease(Ease::Linear).OnDone([container = parent] {
    container->DestroyPopup();
  });
}

}  // namespace UIlogic
