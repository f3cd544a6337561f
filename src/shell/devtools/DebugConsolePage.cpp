#include "shell/devtools/DebugConsolePage.h"

#include "engine/basics/Color.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(DebugConsolePage);

namespace {

Color ColorOf(LogLevel level) {
  switch (level) {
    case LogLevel::Error:
    case LogLevel::Exception:
    case LogLevel::Assert:
      return *ParseColor("#FF8F8F");
    case LogLevel::Warning:
      return *ParseColor("#FFD24A");
    default:
      return Color::White();
  }
}

}  // namespace

void DebugConsolePage::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  for (auto* container : DebugConsole::OptionContainers()) {
    container->PropertyChanged.Add(this, [this](const std::string&) { Rebuild(); });
  }
  Rebuild();
  ShowLog();
}

void DebugConsolePage::ShowLog() {
  log->SetActive(true);
  options->SetActive(false);
}

void DebugConsolePage::ShowOptions() {
  log->SetActive(false);
  options->SetActive(true);
}

// ---- The log

void DebugConsolePage::OnFrame() {
  if (log->IsActive() && _countShown != DebugConsole::CountEntries()) AddNewLines();
}

void DebugConsolePage::AddNewLines() {
  const auto& entries = DebugConsole::Entries();
  size_t fresh = std::min({DebugConsole::CountEntries() - _countShown, entries.size(), ShownLines});
  _countShown = DebugConsole::CountEntries();
  for (size_t i = entries.size() - fresh; i < entries.size(); ++i) {
    auto line = Object::Copy(lineTemplate, logLines);
    line->color = ColorOf(entries[i].level);
    line->Set(entries[i].message);
    line->GetPlace().SetHeight(line->LaidOutSize().y);
    line->GetObject().MoveFirst();  // the latest one is on top
  }
  for (int left = logLines->ChildCount(); left > static_cast<int>(ShownLines); --left)
    logLines->Child(left - 1)->Destroy();
}

// ---- The options

void DebugConsolePage::Rebuild() {
  optionRows->DestroyChildren();
  for (auto* container : DebugConsole::OptionContainers()) {
    for (auto& category : container->Categories()) {
      Object::Copy(categoryTemplate, optionRows)->Set(category.name);
      auto row = Object::Copy(rowTemplate, optionRows);
      for (auto& option : category.options) AddOption(option, row);
    }
  }
}

void DebugConsolePage::AddOption(const DebugOption& option, const Ref<Object>& row) {
  auto name = [&](const Ref<Object>& widget) {
    widget->name = option.name;
    widget->Find("label")->Get<Text>()->Set(option.name);
  };
  if (auto* deed = std::get_if<DebugOption::Deed>(&option.what)) {
    auto button = Object::Copy(deedTemplate, row);
    name(button->GetObject());
    button->OnPress.Add([deed = *deed] { deed(); });
  } else if (auto* choice = std::get_if<DebugOption::Switch>(&option.what)) {
    auto toggle = Object::Copy(switchTemplate, row);
    name(toggle->GetObject());
    toggle->SetOnQuietly(choice->isOn());
    toggle->OnChange.Add([set = choice->set](bool on) { set(on); });
  } else if (auto* value = std::get_if<DebugOption::Value>(&option.what)) {
    auto field = Object::Copy(valueTemplate, row);
    name(field->GetObject());
    field->SetValueQuietly(value->read());
    field->OnEndEdit.Add(field.Get(), [field, value = *value](const std::string& text) {
      value.write(text);
      field->SetValueQuietly(value.read());  // it may have been held in its limits
    });
  }
}
