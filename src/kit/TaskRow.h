// Shows a task and how far it is. A template has those of the parts that it wants; "TaskRow" is one with all of them.
//
//   <object name="_task" extends="TaskRow"/>
//   _task->Show({.icon = picture, .text = task->text, .progress = {task->num, task->numLeft}});
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "records/missions/TaskRules.h"

class TaskRow : public Designed {
 public:
  struct Task {
    SpritePtr icon;  // none: the picture stays
    std::string text;
    objectLogic::TaskProgress progress;
    bool isComplete = false;  // then it shows as full, whatever is left
  };

  void Show(const Task& task);  // the bar moves there: over its start, unless it grows

 protected:
  void OnCreated() override;

 private:
  void MoveBar(float fill);

  Ref<Image> _missionIcon, _missionProgressionImage;
  Ref<Text> _missionText, _missionProgressionText;
  Ref<FadeGroup> _missionProgressCompletedCanvasGroup;
  Tween _barMove;

  BOOST_DESCRIBE_CLASS(TaskRow, (Designed), (), (),
                       (_missionIcon, _missionProgressionImage, _missionText, _missionProgressionText,
                        _missionProgressCompletedCanvasGroup))
};
