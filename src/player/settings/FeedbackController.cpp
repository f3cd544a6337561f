/*
 * Leads the player from a description to a text field and on to a word of thanks. One button
 * drives both steps: ShowInputField swaps its handler for SendFeedback, which mails the text,
 * shows the thanks and has the popup slide away three seconds later.
 */
#include "player/settings/FeedbackController.h"

#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "kit/EmailSender.h"
#include "player/analytics/ClientEventManager.h"

REGISTER_COMPONENT(FeedbackController);

namespace {

void ShrinkAway(const Ref<Object>& object) {
  Tween::Scale(object, 0, 0.3).OnDone([object] { object->SetActive(false); });
}

}  // namespace

void FeedbackController::initPopup(const AnyData& data) {
  if (auto rating = data.As<int>()) rateChossen = *rating;
  sendFeedback->OnPress.Add(this, &FeedbackController::ShowInputField);
}

void FeedbackController::ShowInputField() {
  ShrinkAway(descObj);
  inputField->GetObject().SetActive(true);
  // Set to 0 before the tween starts, so that the field grows from nothing.
  inputField->GetPlace().SetLocalScale(0);
  Tween::Scale(inputField->GetObject(), 1, 0.3).Ease(Ease::OutQuart);
  // The first handler has to go, or the next press would open the field anew as well as send.
  sendFeedback->OnPress.RemoveAll();
  sendFeedback->OnPress.Add(this, &FeedbackController::SendFeedback);
}

void FeedbackController::SendFeedback() {
  if (inputField->Value().empty()) return;
  // Comes after the check for an empty text: an empty field leaves the button working, and a text
  // is mailed once.
  sendFeedback->OnPress.RemoveAll();
  ClientEventManager::SendEvent(ClientEvents::SEND_FEEDBACK_BUTTON,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
  Tween::Fade(feedBackBtnParent, 0, 0.2).OnDone({this, [this] { feedBackBtnParent->GetObject().SetActive(false); }});
  ShrinkAway(inputField->GetObject());
  thanksForFeedback->SetActive(true);
  EmailSender::SendMailToSupport("", inputField->Value(), "");
  After(3, this, {this, &FeedbackController::ClosePopup});
}

void FeedbackController::ClosePopup() {
  Tween::MoveLocalY(popupParent, 1411, 0.5).Ease(Ease::OutQuart).OnDone({this, &FeedbackController::DestroyPopup});
}
