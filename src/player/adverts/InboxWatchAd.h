// The inbox's offer of an advert. It goes when that has been watched or has failed.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

class InboxWatchAd : public Component {
 public:
  void AddViewingCompleteCallback(Action<> callback) { _callbackAction = std::move(callback); }

 protected:
  void OnStart() override;
  void OnDisabled() override;

 private:
  void WatchAd();

  Ref<Button> _watchAdButton;
  Ref<Text> _text;
  Action<> _callbackAction;
  BOOST_DESCRIBE_CLASS(InboxWatchAd, (Component), (), (), (_watchAdButton, _text))
};
