// Opens a pop-up whose template comes with a content package: once at a time, behind the wait if wanted, and leaving
// nothing behind on any way out. Who waits for the end of the request hears it, though it may never come up.
//
//   class OpenMazeCommand : public OpenPopupCommand<OpenMazeCommand> {
//     void InternalExecute() override {
//       Open({.package = AssetBundleControllerType::MAZE, .templateName = "VoraMaze",
//             .request = Popup::New()->WithName("MAZE_MAIN_SCREEN_POPUP"), .wait = Wait::AfterTap});
//     }
//   };
//   New<OpenMazeCommand>()->WithShowPopupState(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT).Execute();
//
// With data of the server, fetched beside the package:
//
//   if (OpenWhenProvided({...})) AskWith<GetTeamCommand>({this, &OpenTeamCommand::OnTeam});  // who provides them
#pragma once

#include "core/BasicCommand.h"
#include "kit/Collect.h"
#include "kit/PlayerWaits.h"
#include "ui/Popup.h"

enum class AssetBundleControllerType : int;

// What the log says in place of the common words.
struct LoadFailureTexts {
  std::string missing, notDownloaded;
};

// Exactly one of the two is called: within this call when the device holds the package. Failures are logged.
void LoadTemplateFromPackage(AssetBundleControllerType package, const std::string& templateName,
                             Action<Ref<Object>> onLoaded, Action<> onFailed = {}, const LoadFailureTexts& texts = {});

class PopupOpener : public BasicCommand<> {
 public:
  static constexpr double TimeLimit = PlayerWaits::TimeLimit;

  enum class Wait {
    Unseen,   // it comes by itself, wherever the player is by then
    Shown,    // the same, and the lobby is covered at first, unless another pop-up is up
    AfterTap  // covered as well, and nothing opens once the player has gone on
  };
  enum class IfOpen { Refuse, Again };  // when a pop-up of its name is opening, queued or up
  struct Plan {
    AssetBundleControllerType package{};  // none: the template is built in
    std::string templateName;
    PopupPtr request;  // with its name, and all else but the template
    Wait wait = Wait::Unseen;
    IfOpen ifOpen = IfOpen::Refuse;
    LoadFailureTexts failureTexts;
    bool isOwed = false;         // it comes by itself with something for the player: however late, but it comes
    std::shared_ptr<void> gift;  // until it has closed, or is late: see kit/AfterGifts.h
  };

  static bool IsOpening(const std::string& popupName);
  static bool IsAnyOpening();  // but for those whose package has been missing for long: they may never come
  static bool IsOpeningFrom(AssetBundleControllerType package);  // until the pop-up is there
  // What was on its way opens no more, and fails. Only what is passing does so for the one that the player has tapped
  // for.
  static void AbandonAll();
  static void AbandonUnwanted();                      // asked for in a scene that the player has left
  static void Abandon(const std::string& popupName);  // also where it waits in a queue: it has nothing left to say
  static void UncoverForPopup();                      // who reads it doesn't wait for one that comes by itself

 protected:
  std::string CommandName() const;  // without its namespaces
  // True, with a warning, while a pop-up of that name is on its way.
  bool IsAlreadyExecuting(const std::string& popupName) const;
  // False when it is refused, which is told like a failure.
  bool Open(Plan plan);
  // The same, but the pop-up also waits for Provide or Fail.
  bool OpenWhenProvided(Plan plan);
  // A lost answer fails only what the player has tapped for: what comes by itself is asked for again.
  void AskForData(const Action<Action<>>& ask);
  void Provide(const AnyData& data);  // the pop-up's data; none keeps the request's own
  void Fail();                        // whoever has tapped for it is told
  void GiveUp();                      // without a word: something else comes, or the player has gone on

  // By a command, which is made anew each time. Who takes its answer ends with Provide or Fail.
  template <class Command, class... Inputs>
  void AskWith(Action<typename Command::Answer> take, Inputs... inputs) {
    AskForData({this, [=](Action<> onFailed) {
                  New<Command>(inputs...)->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
                }});
  }

  virtual void HandOver(const PopupPtr& request);  // by its show state, unless it has another queue
  virtual void OnOpened() {}                       // the queue has the request
  virtual void OnFailed() {}

  SHOW_POPUP_STATE _showPopupState = SHOW_POPUP_STATE::ADD_AND_SHOW;
  Action<> _onOpened, _onError;

 private:
  static void Abandon(const std::function<bool(const PopupOpener&)>& isGone);
  bool Begin(Plan plan);
  void OnLoaded(Ref<Object> loaded);
  void ShowWhenComplete();
  void SetDeadline();
  void OnTimeOut();
  bool End();  // false: it had ended before
  bool IsUnwanted() const { return _plan.wait == Wait::AfterTap && _wait && _wait->IsOver(); }

  Plan _plan;
  bool _waitsForData = false, _isLate = false;
  std::optional<PlayerWaits> _wait;
  Job _deadline;
};

template <class Self>
class OpenPopupCommand : public PopupOpener {
 public:
  Self& WithShowPopupState(SHOW_POPUP_STATE state) { return Set(_showPopupState, state); }
  Self& WithOnOpened(Action<> onOpened) { return Set(_onOpened, std::move(onOpened)); }
  Self& WithOnError(Action<> onError) { return Set(_onError, std::move(onError)); }

 protected:
  // For the setters of subclasses.
  template <class Input>
  Self& Set(Input& input, std::type_identity_t<Input> value) {
    input = std::move(value);
    return static_cast<Self&>(*this);
  }
};

// Where no command of its own is wanted.
void OpenPopupFromPackage(PopupOpener::Plan plan, SHOW_POPUP_STATE state = SHOW_POPUP_STATE::ADD_AND_SHOW,
                          Action<> onError = {});
