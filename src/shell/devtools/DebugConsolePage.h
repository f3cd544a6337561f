// Shows the console on two sheets: the latest lines of the log, and the options.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/TextField.h"
#include "shell/devtools/DebugConsole.h"
#include "shell/devtools/VoraDevPopupBase.h"

class DebugConsolePage : public VoraDevPopupBase {
 public:
  static constexpr size_t ShownLines = 100;

  void ShowLog();
  void ShowOptions();

 protected:
  void RegisterToButtons() override;
  void OnFrame() override;

 private:
  void AddNewLines();
  void AddOption(const DebugOption& option, const Ref<Object>& row);
  void Rebuild();

  Ref<Object> log, options;  // the sheets
  Ref<Object> logLines, optionRows;
  Ref<Text> lineTemplate, categoryTemplate;
  Ref<Object> rowTemplate;
  Ref<Button> deedTemplate;
  Ref<Toggle> switchTemplate;
  Ref<TextField> valueTemplate;
  size_t _countShown = 0;
  BOOST_DESCRIBE_CLASS(DebugConsolePage, (VoraDevPopupBase), (ShowLog, ShowOptions), (),
                       (log, options, logLines, optionRows, lineTemplate, categoryTemplate, rowTemplate, deedTemplate,
                        switchTemplate, valueTemplate))
};
