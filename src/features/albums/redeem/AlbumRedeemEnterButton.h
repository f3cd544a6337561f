// The claw on the album's main screen: the tickets that the duplicates are worth, or why it can't be played now.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/StampsAlbumController.h"
#include "records/albums/AlbumRecords.h"

class DownloadSign;

namespace Vora::Albums {

class AlbumRedeemEnterButton : public Designed {
 public:
  std::function<bool()> ShouldOpen;
  Event<> OnEnterRedeemFeature;

  void Populate(const AlbumPtr& album);

 private:
  void SetTimerBillboard(const objectLogic::StampsAlbumResponse& album);
  void OnClick();

  Ref<Button> _button;
  Ref<Object> _noTicketsBillboard, _timerBlockBillboard;
  Ref<Text> _notReadyLabel, _totalTicketsLabel;
  Ref<DownloadSign> _downloadObject;
  Job _countdown;

  BOOST_DESCRIBE_CLASS(AlbumRedeemEnterButton, (Designed), (), (),
                       (_button, _noTicketsBillboard, _timerBlockBillboard, _notReadyLabel, _totalTicketsLabel))
};

}  // namespace Vora::Albums
