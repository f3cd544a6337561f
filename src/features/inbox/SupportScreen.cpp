/*
 * Runs the support tab: it lists tickets, marks them as read, and sends new tickets and replies.
 * Select sets the current ticket, on which the reply button and the reply itself depend, while the
 * details panel shows its thread. SEND checks the fields and goes to Post, whose answer comes back
 * to OnPosted. When an earlier try may have reached support without an answer, the same text is
 * first looked for on the server, so that it is not filed twice. For this, _lost remembers the
 * text within a screen and sent carries it over to the next one.
 */
#include "features/inbox/SupportScreen.h"

#include <filesystem>

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/ScrollView.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/InboxPopup.h"
#include "kit/KeepDraft.h"
#include "network/ConnectionWarnings.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "player/prizes/IconsManager.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/vip/VipRecords.h"
#include "screens/ConnectionPopups.h"

namespace Features::NewInbox {

REGISTER_COMPONENT(SupportScreen);
REGISTER_COMPONENT(AttachmentFileController);

namespace {

constexpr std::uintmax_t Megabyte = 1'000'000, LargestFile = 3 * Megabyte;

std::uintmax_t SizeOf(const std::string& path) {
  // With an error_code, file_size does not throw. A missing file, an empty path and an empty file
  // all give 0, which FormPart takes as no picture.
  std::error_code failure;
  auto size = std::filesystem::file_size(path, failure);
  return failure ? 0 : size;
}

// What was on its way as the screen went, and how many tickets had its title by then: support may have it.
struct {
  // In the form of Typed(). It lies outside the component, so it outlives the screen that sent it.
  // When empty it matches nothing, as Typed() holds at least a line break.
  std::string text;
  std::ptrdiff_t tickets = 0;
} sent;

std::string ApplicationInfo() {
  return Json::Parse(DataObjectForFormData().convertToJSON()).value_or(Json())["applicationInfo"].Write();
}

}  // namespace

// ---- The tickets

void SupportScreen::Init(const Shared<InboxData>& inbox) {
  _inboxData = inbox;
  for (auto& field : {_titleInput, _bodyInput})
    field->OnTouched.Add(this, [this, field] {
      if (_complaining == field) ResetInputField(field);
    });
  bool isQualified = IsUserQualifiedForPremiumSupport();
  _premiumSupportButton->SetInteractable(isQualified);
  _lockedMark->SetActive(!isQualified);
  // The rank counts from 1 and the icons from 0: rank 5 takes icon 4.
  _premiumRank->SetSprite(IconsManager::Instance->GetVipBadgeIconByIndex(inbox->vipRankPremiumSupport - 1));
  // Sets _current, which the choice of the first page below depends on.
  InitSupportScreen();
  NobodyWaits unseen;  // the inbox opens at another tab
  if (_current) return _details->SetDetailsPanelForThread(_current);
  isQualified ? _details->SetNewMessageScreen() : _details->SetPremiumLocked();
}

// The newest lies open.
void SupportScreen::OnEnabled() {
  // Init selects the newest ticket without marking it, since the tab may not be in view yet; it is
  // marked once the tab is shown.
  if (_current && !_current->isDisplayed) MarkAsRead();
}

bool SupportScreen::IsUserQualifiedForPremiumSupport() const {
  auto& status = GameState::user->vipStatus;
  // The id counts from 0 and the rank from 1: with rank 5, id 4 qualifies and id 3 does not.
  // Without a status only isPremium counts.
  return _inboxData->isPremium || (status && status->id + 1 >= _inboxData->vipRankPremiumSupport);
}

void SupportScreen::InitSupportScreen() {
  auto& tickets = _inboxData->zendeskMessages;
  _ticketsParent->DestroyChildren();
  _supportScreenItemList.clear();
  // Sorts the inbox's own list in place; front() below relies on it.
  SortNewestFirst(tickets);
  for (auto& ticket : tickets) {
    _supportScreenItemList.push_back(Object::Copy(_ticketItem, _ticketsParent));
    _supportScreenItemList.back()->InitMessageItem(
        ticket, {this, [this, ticket] { SetClickedSupportThreadItemDetails(ticket); }});
  }
  _anna->SetActive(tickets.empty());
  Select(tickets.empty() ? nullptr : tickets.front());
  SetZendeskTabNotifications();
}

void SupportScreen::Select(const Shared<ZendeskMessage>& ticket) {
  _current = ticket;
  for (auto& row : _supportScreenItemList) row->SetButtonHighlightedState(row->GetItemData().Get() == ticket.Get());
  _replyButton->SetActive(ticket && ticket->IsOpen());
  _premiumSelected->SetActive(!ticket && IsUserQualifiedForPremiumSupport());
  // A picture chosen for one ticket must not go along with another.
  _attachment->RemoveAttachmentImageFile();
}

void SupportScreen::SetClickedSupportThreadItemDetails(const Shared<ZendeskMessage>& ticket) {
  Select(ticket);
  _details->SetDetailsPanelForThread(ticket);
  MarkAsRead();
}

void SupportScreen::MarkAsRead() {
  for (auto& row : _supportScreenItemList)
    if (row->GetItemData().Get() == _current.Get()) row->SetMessageDisplayed();
  SetZendeskTabNotifications();
  TellDisplayed(_current->id);
}

void SupportScreen::SetZendeskTabNotifications() {
  // Closed tickets are left out: of three unseen ones with one closed, the badge gets 2.
  auto unseen = std::ranges::count_if(_inboxData->zendeskMessages,
                                      [](auto& ticket) { return !ticket->isDisplayed && ticket->IsOpen(); });
  GetInParents<InboxPopup>()->BadgeOf(InboxPopup::Support).SetNotification(static_cast<int>(unseen));
}

// ---- Writing

void SupportScreen::OnPremiumSupportButtonClicked() {
  Select(nullptr);
  _details->SetNewMessageScreen();
}

void SupportScreen::Compose(bool isReply) {
  _isFromReply = isReply;
  ResetInputField(_titleInput);
  ResetInputField(_bodyInput);
  _details->SetSendMessageScreen(!isReply);
  KeepDraft(_titleInput, "title of a ticket");
  KeepDraft(_bodyInput, isReply && _current ? "answer to " + _current->id : "ticket");
  // The fields were emptied above, so they can match only if KeepDraft has put the earlier text
  // back.
  if (Typed() == sent.text) TakeUpSent();
}

void SupportScreen::TakeUpSent() {
  // Say one ticket had this title when the text was sent: if there are two now, it has arrived and
  // the fields are emptied. With one still, it becomes _lost. A reply adds no ticket, so the count
  // proves nothing and the reply is looked up at SEND.
  bool hasArrived = !_isFromReply && TicketsOfThisTitle() > sent.tickets;
  if (!hasArrived) _lost = sent.text;  // SEND looks for it first
  sent = {};
  if (!hasArrived) return;
  for (auto& field : {_titleInput, _bodyInput}) ResetInputField(field);
}

std::ptrdiff_t SupportScreen::TicketsOfThisTitle() const {
  return std::ranges::count(_inboxData->zendeskMessages, _titleInput->Value(),
                            [](auto& ticket) { return ticket->title; });
}

void SupportScreen::ResetInputField(const Ref<TextField>& field) {
  _complaining = nullptr;
  field->text->color = Color();
  field->SetValueQuietly("");
}

// The complaint is written into the field itself, in red. _complaining records this, so that SEND
// does not take it for the player's text. Blanks alone count as empty.
bool SupportScreen::IsFilled(const Ref<TextField>& field, const char* complaint) {
  if (!Utils::TrimSpaces(field->Value()).empty()) return true;
  _complaining = field;
  field->text->color = {1, 0, 0, 1};
  field->SetValueQuietly(complaint);
  return false;
}

void SupportScreen::CopyInputFieldTextToBuffer() {
  CopyAndSaySo(_bodyInput->Value(), copyText);
}

// ---- Sending

void SupportScreen::OnSendMessageToSupportClicked() {
  if (_posting || _complaining) return;
  if ((!_isFromReply && !IsFilled(_titleInput, "Add title")) || !IsFilled(_bodyInput, "Add text message")) return;
  if (_lost != Typed()) return Post();
  _isFromReply ? LookForLostReply() : LookForLostTicket();
}

std::string SupportScreen::Typed() const {
  // A ticket titled Help with the body No coins gives Help, a line break and No coins; a reply
  // starts with the ticket's id instead.
  return (_isFromReply && _current ? _current->id : _titleInput->Value()) + "\n" + _bodyInput->Value();
}

void SupportScreen::LookForLostTicket() {
  _posting.emplace();
  auto look = [this](std::shared_ptr<GetInboxResponseData> answer) {
    _posting.reset();
    auto isLostOne = [this](auto& ticket) {
      // The server's ticket is the lost one if it bears the typed title and its id is not in the
      // list yet; a known older ticket of the same title is thus passed over.
      return ticket && ticket->title == _titleInput->Value() &&
             !std::ranges::count(_inboxData->zendeskMessages, ticket->id, [](auto& known) { return known->id; });
    };
    auto tickets = answer->inboxData ? answer->inboxData->zendeskMessages : std::vector<Shared<ZendeskMessage>>();
    auto found = std::ranges::find_if(tickets, isLostOne);
    if (found == tickets.end()) return Post();
    AddTicket(*found);
    _details->SetDetailsPanelForThread(*found);
  };
  New<GetInboxDataCommand>()
      ->WithResponseHandler({this, look})
      .WithErrorHandler({this, &SupportScreen::FailToPost})
      .Execute();
}

void SupportScreen::LookForLostReply() {
  _posting.emplace();
  auto look = [this](const Thread& thread) {
    _posting.reset();
    auto& comments = thread->comments;
    auto own = std::ranges::find_if(comments.rbegin(), comments.rend(), &CommentData::isMyself);
    // Searches from the end for the player's latest comment. With 4 comments shown, at least 5
    // must have come and that comment must equal the typed text; without the count, an older reply
    // with the same words would pass for it.
    bool isThere =
        comments.size() > _details->CommentsShown() && own != comments.rend() && own->body == _bodyInput->Value();
    if (!isThere) return Post();
    // The panel reads the ticket out of the thread, so an answer without one gets the current one.
    if (!thread->message) thread->message = _current;
    _details->SetDetailsPanelForThread(thread);
  };
  New<GetZendeskTicketCommentsCommand>(_current->zendeskTicketId)
      ->WithResponseHandler({this, look})
      .WithErrorHandler({this, &SupportScreen::FailToPost})
      .Execute();
}

// What was typed stays, and SEND looks again.
void SupportScreen::FailToPost() {
  _posting.reset();
  UIlogic::TellOfRefusal();
}

void SupportScreen::Post() {
  std::vector<HttpPart> form;
  if (auto image = _attachment->FormPart()) form.push_back(std::move(*image));
  form.insert(form.end(), {{"applicationInfo", ApplicationInfo()}, {"message", _bodyInput->Value()}});
  if (!_isFromReply) {
    form.insert(form.end(),
                {{"title", _titleInput->Value()}, {"originalMsg", _bodyInput->Value()}, {"subscribeToEmails", "true"}});
    SendMessageToSupport(httpAPICommand::SEND_TICKET_TO_SUPPORT, std::move(form));
  } else if (_current && _current->IsOpen()) {
    form.push_back({"zendeskTicketId", std::to_string(_current->zendeskTicketId)});
    SendMessageToSupport(httpAPICommand::REPLAY_ZENDESK_TICKET, std::move(form));
  }
}

void SupportScreen::SendMessageToSupport(const std::string& endpoint, std::vector<HttpPart> form) {
  _posting.emplace();
  // Noted before sending, so that it is there if the screen goes before the answer comes.
  sent = {Typed(), TicketsOfThisTitle()};
  Http::Send({.method = "POST", .address = HttpProvider::GetCommandUri(endpoint), .parts = std::move(form)},
             {this, &SupportScreen::OnPosted});
}

// After a failure all stays as it was typed.
void SupportScreen::OnPosted(const HttpAnswer& answer) {
  _posting.reset();
  sent = {};
  // No answer, or a status below 400, may mean that support has the text, so the next SEND looks
  // for it first. A status of 400 or more is a refusal and leaves _lost as it was. It is cleared
  // below once the answer could be read.
  if (!answer.answered || answer.status < 400) _lost = Typed();
  if (!answer.answered || answer.status >= 400) {
    answer.answered ? UIlogic::TellOfRefusal() : http::TellOfLostConnection();
    return log::Error("InboxPopup: SendMessageToSupport() -> Error Received: " +
                      (answer.answered ? answer.message : answer.problem));
  }
  log::logMsg(LogLevel::Log, Format("{0}: Post Request Complete!, Response Code: {1}", "InboxPopup", answer.status));
  auto thread = objectLogic::convertFromJSON<GetZendeskTicketCommentsResponseData>(answer.body);
  if (!thread || !thread->message) return UIlogic::TellOfRefusal();
  _lost.clear();
  _attachment->RemoveAttachmentImageFile();
  if (!_isFromReply) AddTicket(thread->message);
  _details->SetMessageSentScreen(thread);
}

void SupportScreen::AddTicket(const Shared<ZendeskMessage>& ticket) {
  _inboxData->zendeskMessages.insert(_inboxData->zendeskMessages.begin(), ticket);
  GameState::user->AddMessage(ticket);
  InitSupportScreen();
  // InitSupportScreen has selected the front of the sorted list, which need not be this ticket.
  Select(ticket);
  if (!ticket->isDisplayed) MarkAsRead();  // the player's own words are no news
  _ticketsParent->GetInParents<ScrollView>()->SetVertical(1);
}

// ---- The picture

void AttachmentFileController::AddAttachmentImageFile() {
  ShareService::Get().PickPicture({this, &AttachmentFileController::OnPicked});
}

void AttachmentFileController::OnPicked(const std::string& path) {
  if (path.empty()) return log::logMsg(LogLevel::Log, "InboxPopup: AddAttachmentImageFile(), Did Not Fetch File");
  _currentSelectedFileAttachmentPath = path;
  auto size = SizeOf(path);
  log::logMsg(LogLevel::Log, "InboxPopup: AddAttachmentImageFile(), Success !, File Path: " + path);
  log::logMsg(LogLevel::Log, Format("File Size: {0}", static_cast<std::int64_t>(size)));
  _fileAttachmentObject->SetActive(true);
  _fileAttachmentNameText->Set(std::filesystem::path(path).filename().string());
  // 3,200,000 bytes read as 3.2 with the warning. The file stays chosen, but FormPart leaves it
  // out.
  _fileAttachmentSizeText->Set(Format(FILE_ATTACHMENT_SIZE_TEXT, ToText(static_cast<double>(size) / Megabyte, "0.##"),
                                      size > LargestFile ? EXCEEDS_MAX_SIZE_TEXT : ""));
}

void AttachmentFileController::RemoveAttachmentImageFile() {
  _currentSelectedFileAttachmentPath.clear();
  _fileAttachmentObject->SetActive(false);
}

std::optional<HttpPart> AttachmentFileController::FormPart() const {
  // Measured anew, so a file that has gone since it was picked is left out and the message goes
  // without it. Exactly 3,000,000 bytes still pass.
  if (auto size = SizeOf(_currentSelectedFileAttachmentPath); size == 0 || size > LargestFile) return {};
  return HttpPart{"image", Files::Read(_currentSelectedFileAttachmentPath),
                  std::filesystem::path(_currentSelectedFileAttachmentPath).filename().string(),
                  _currentSelectedFileAttachmentPath.ends_with(".png") ? "image/png" : "image/jpeg"};
}

}  // namespace Features::NewInbox
