// Glossy collections run beside the album, with dates and prizes of their own: their button, book, page and tutorial.
#pragma once

#include "core/Names.h"
#include "engine/basics/Guid.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "features/albums/screens/AlbumController.h"
#include "features/albums/screens/AlbumStampCollection.h"
#include "features/albums/screens/StampsCollectionButton.h"
#include "kit/StepTutorial.h"
#include "records/convertableObjects.h"
#include "records/inbox/Message.h"

// Declares the parts that glossy collections add to the common album classes. The button, page and
// book each extend their regular counterpart and override the steps where prizes, dates or
// endpoints differ. The prize row is shared: button and page each hold a prefab and a parent
// object and pass both to the static Fill, which makes one copy for each prize. The book holds no
// state of its own and reaches the page through its base class.
class GlossyAvailablePrize : public Designed {
 public:
  using Prizes = std::vector<Shared<objectLogic::AvailablePrizesData>>;

  static void Fill(const Ref<Object>& row, const Ref<GlossyAvailablePrize>& prefab, const Prizes& prizes);
  // Expects to be called on a fresh copy; on failure it destroys that copy's object.
  void Init(const Shared<objectLogic::AvailablePrizesData>& prize);

 private:
  Ref<Image> prizeImage;
  Ref<Text> prizeAmount;

  BOOST_DESCRIBE_CLASS(GlossyAvailablePrize, (Designed), (), (), (prizeImage, prizeAmount))
};

class StampsCollectionGlossyButton : public StampsCollectionButton {
 public:
  void SetButton(int collectionIndex, const Collection& collection, Action<> onClick,
                 const SpritePtr& completedSprite) override;

 private:
  // Takes the number and its text together, since either can make the coins visible.
  void SetCoinPrize(std::int64_t totalWin, const std::string& totalWinStr);

  Ref<Object> availablePrizeParent, voraCoinsParent, timerParent;
  Ref<GlossyAvailablePrize> availablePrizePrefab;
  Ref<Text> voraCoinsText, timerText;

  BOOST_DESCRIBE_CLASS(StampsCollectionGlossyButton, (StampsCollectionButton), (), (),
                       (availablePrizeParent, voraCoinsParent, timerParent, availablePrizePrefab, voraCoinsText,
                        timerText))
};

class GlossyStampCollection : public AlbumStampCollection {
 public:
  // The answer to scoring a glossy collection: coins as a balance, and other prizes as messages to
  // be handled one by one.
  struct StickyStampCollectionResponse : convertableObjects {
    std::vector<Shared<objectLogic::Message>> messages;
    std::int64_t voraCoins = 0;  // the new balance
    std::int64_t totalWin = 0;
    std::string voraCoinsStr, totalWinStr;
    BOOST_DESCRIBE_CLASS(StickyStampCollectionResponse, (convertableObjects),
                         (messages, voraCoins, totalWin, voraCoinsStr, totalWinStr), (), ())
  };

  // Can be called again at any time after the page has its collection, as it replaces the earlier
  // prizes and timer.
  void SetGlossyData();  // its prizes and its countdown

 private:
  const char* SeenEndpoint() const override;
  void PostCompletedCollectionDataToServer() override;

  Ref<Object> prizesContainer, timerParent;
  Ref<GlossyAvailablePrize> prizePrefab;
  Ref<Text> timerText;
  // Kept so that the next call of SetGlossyData can remove the running countdown.
  Guid _timerGuid;

  BOOST_DESCRIBE_CLASS(GlossyStampCollection, (AlbumStampCollection), (), (),
                       (prizesContainer, timerParent, prizePrefab, timerText))
};

class GlossyAlbumController : public AlbumController {
 private:
  objectLogic::StampsCollections GetCollections() const override;
  void movePage() override;
  void OnAlbumDataRefreshed() override;
  // Called after the base has turned or refreshed the page, never before.
  void ShowGlossyData();

  BOOST_DESCRIBE_CLASS(GlossyAlbumController, (AlbumController), (), (), ())
};

class GlossyCollection_Tutorial : public StepTutorial {
 private:
  void OnStart() override;
  void OnCompleted() override;

  BOOST_DESCRIBE_CLASS(GlossyCollection_Tutorial, (StepTutorial), (), (), ())
};
