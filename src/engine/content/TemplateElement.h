// What templates are made of before any object exists: elements that take over from each other. A short form such as
// <button> takes over from its kind in content/elements.xml, and a template that extends another from that one.
#pragma once

#include <string_view>
#include <vector>

#include "engine/content/Content.h"
#include "engine/content/Describe.h"

namespace engine {

using ComponentTypes = std::vector<const ComponentType*>;

// What an element wants to be: a value of a field, or an object.
bool IsObjectElement(const ContentValue& element);

// Set on the objects that a short form brings: a field of the screen named "label" means none of its buttons' labels.
constexpr std::string_view InnerPart = " inner part";  // no name that a file can hold
bool BringsPart(const ContentValue& element, std::string_view name);

// The element with all that it takes over. Throws ContentError.
ContentValue CompleteElement(ContentValue element);

// The components that the element names; a class takes the place of the one from which it derives. Throws ContentError.
ComponentTypes ComponentsOf(const ContentValue& element);
bool IsKnownAs(const ComponentType& type, std::string_view base);  // a class that may not be there
void AddComponent(ComponentTypes& types, const ComponentType& type);

// The short form for a component of this class: that of its nearest base. None when there is none.
const ContentValue* ElementKindFor(const ComponentType& type);

// As Template::UseInstead says.
void UseComponentInstead(std::string_view plain, std::string_view special);

// Forgets the short forms that were read from the content folder.
void ForgetElementKinds();

}  // namespace engine
