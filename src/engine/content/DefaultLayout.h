// Builds what a template leaves out: for each field that refers to a widget, a text, a button, a picture of that name,
// on a layout that content/default_layout.xml describes. So a screen can be opened, read and played before anybody
// designs it.
#pragma once

#include <string>
#include <string_view>

#include "engine/content/TemplateElement.h"

namespace engine {

// "above" are the components of the objects around the element: what refers back to them needs nothing built.
void AddMissingWidgets(ContentValue& element, const ComponentTypes& types, const ComponentTypes& above);

// Templates for a field that wants one to copy from ("rowPrefab", "itemTemplate"). None when it wants no template.
std::vector<ContentValue> TemplatesFor(const ComponentType& type, const Field& field, const ContentValue& element,
                                       const ComponentTypes& above);

// Whether the element says itself what is in the field.
bool IsFieldGiven(const ContentValue& element, const ComponentType& type, const Field& field);

// What a player reads on a widget of this name: "_rateButton" → "Rate". Nothing for a name that only tells the kind, as
// "_text" or "popupAnimator": such a field means the object's own component.
std::string LabelFor(std::string_view name);

// Behaviour of the game, which may have widgets of its own, and is none.
bool IsGameBehaviour(const ComponentType& type);

void ForgetDefaultLayout();

}  // namespace engine
