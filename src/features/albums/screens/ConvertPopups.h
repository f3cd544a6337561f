// Tell what duplicates are worth: the coins for which the server buys them when the album begins anew, or tickets. They
// convert nothing.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/CollectedStamp.h"
#include "features/albums/StampsAlbumController.h"
#include "records/albums/AlbumRecords.h"
#include "ui/PopupBase.h"

class DuplicatesPopup : public PopupBase {
 protected:
  void Show(const objectLogic::StampsAlbumResponse& album, const std::vector<StampPtr>& stamps,
            const std::string& description);

 private:
  Ref<Object> parentObj, CoinsContainer, TicketsContainer, HeldTickets;
  Ref<Text> TotalTicketAmountText, DescriptionText, CoinsAmountText, TicketsAmountText;
  Ref<Button> CloseButton;

  BOOST_DESCRIBE_CLASS(DuplicatesPopup, (PopupBase), (), (),
                       (parentObj, CoinsContainer, TicketsContainer, HeldTickets, TotalTicketAmountText,
                        DescriptionText, CoinsAmountText, TicketsAmountText, CloseButton))
};

class ConvertStampPopup : public DuplicatesPopup {
 public:
  struct Data {
    StampPtr stamp;
    AlbumPtr album;
  };
  void initPopup(const AnyData& data) override;

 private:
  Ref<Image> StampGraphics;

  BOOST_DESCRIBE_CLASS(ConvertStampPopup, (DuplicatesPopup), (), (), (StampGraphics))
};

class ConvertAllDuplicateStampsPopup : public DuplicatesPopup {
 public:
  struct Data {
    AlbumPtr album;
    Shared<objectLogic::StampsCollectionBase> collection;
  };
  void initPopup(const AnyData& data) override;

  static int GetStampTicketAmountByType(int stampType);  // for old stamps, of which the server names no value

  BOOST_DESCRIBE_CLASS(ConvertAllDuplicateStampsPopup, (DuplicatesPopup), (), (), ())
};
