/*
 * Turns the names that texts use for fonts into Pango contexts ready for shaping, and looks up
 * capitals and gradients by name. The first call builds the one State, which registers the content
 * fonts, makes the font map and reads fonts.xml. Those tables then stay as they are, while
 * typefaces are loaded one at a time when Find first needs them. Tables are filled and searched
 * through KeyOf, so both sides must keep using it.
 */
#include "engine/text/Fonts.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>
#include <pugixml.hpp>

#include "engine/basics/Color.h"
#include "engine/basics/Console.h"
#include "engine/content/Resources.h"

namespace engine {
namespace {

struct State {
  PangoFontMap* map = nullptr;
  std::map<std::string, std::string> faces;  // "exo2-bold": "Paytone One"
  std::set<std::string> inCapitals;
  std::map<std::string, TextGradient> gradients;
  std::string own = "Sans Bold";
  std::map<std::string, Fonts::Face> loaded;  // by typeface
  State();
};

std::string KeyOf(std::string_view name) {
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole name is kept.
  // "Fonts/Exo2-Bold" and "exo2-bold" both become "exo2-bold". Letters outside A to Z stay as they
  // are.
  std::string key(name.substr(name.rfind('/') + 1));
  for (char& c : key) c = c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
  return key;
}

State::State() {
  // Before the map is made: it knows only the fonts that are there by then.
  std::string folder = Resources::ContentFolder() + "/fonts";
  FcConfigAppFontAddDir(nullptr, reinterpret_cast<const FcChar8*>(folder.c_str()));
  map = pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT);

  pugi::xml_document document;
  auto text = Resources::LoadText("fonts.xml");
  if (!text || !document.load_string(text->c_str())) {
    Console::Error("fonts.xml can't be read");
    // The map is made by now and own has its default, so Find still works: each name then gets
    // "Sans Bold".
    return;
  }
  pugi::xml_node fonts = document.child("fonts");
  for (pugi::xml_node font : fonts.children("font")) {
    std::string key = KeyOf(font.attribute("name").value());
    faces[key] = font.attribute("face").value();
    if (font.attribute("capitals").as_bool()) inCapitals.insert(key);
  }
  for (pugi::xml_node gradient : fonts.children("gradient")) {
    // A colour that can't be parsed becomes a default Color, and the third value is true only when
    // both could be.
    auto top = ParseColor(gradient.attribute("top").value()), bottom = ParseColor(gradient.attribute("bottom").value());
    gradients[KeyOf(gradient.attribute("name").value())] = {top.value_or(Color{}), bottom.value_or(Color{}),
                                                            top && bottom};
  }
  // The first font listed stands in for unknown names, so the order in fonts.xml matters.
  if (auto face = fonts.child("font").attribute("face")) own = face.value();
}

State& GetState() {
  static State state;
  return state;
}

float CapHeight(PangoContext* context) {
  PangoLayout* layout = pango_layout_new(context);
  pango_layout_set_text(layout, "H", 1);
  PangoRectangle ink;
  pango_layout_get_extents(layout, &ink, nullptr);
  g_object_unref(layout);
  // Pango measures in 1/1024 of a pixel: an H 46 pixels tall is 47104 units, and divided by 64 *
  // 1024 that gives about 0.72 of the size.
  return static_cast<float>(ink.height) / (Fonts::ShapingSize * PANGO_SCALE);
}

// Another one stands in for a typeface that is missing, without a word.
void CheckIsThere(PangoContext* context, const PangoFontDescription* wanted) {
  PangoFont* font = pango_context_load_font(context, wanted);
  PangoFontDescription* found = font ? pango_font_describe(font) : nullptr;
  const char* family = pango_font_description_get_family(wanted);
  // Pango may hand back a substitute instead of failing, so the families are compared. Weight and
  // style are not: a family that lacks its bold gives no warning.
  if (!found || g_ascii_strcasecmp(pango_font_description_get_family(found), family ? family : "") != 0) {
    Console::Warning("The typeface {} is missing", family ? family : "without a name");
  }
  if (found) pango_font_description_free(found);
  if (font) g_object_unref(font);
}

Fonts::Face Load(PangoFontMap* map, const std::string& face) {
  PangoContext* context = pango_font_map_create_context(map);
  PangoFontDescription* description = pango_font_description_from_string(face.c_str());
  // An absolute size is in pixels, not points, so it doesn't depend on the screen's resolution. It
  // also overrides a size written in the face.
  pango_font_description_set_absolute_size(description, Fonts::ShapingSize * PANGO_SCALE);
  pango_context_set_font_description(context, description);

  // The places of letters must grow evenly with their size.
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
  pango_cairo_context_set_font_options(context, options);
  cairo_font_options_destroy(options);
  pango_context_set_round_glyph_positions(context, false);
  pango_context_set_language(context, pango_language_from_string("en"));
  CheckIsThere(context, description);
  pango_font_description_free(description);
  // Measured last, when the context has its font and options, so the height fits the letters
  // shaped with it. The context's ownership passes to the Face.
  return {context, CapHeight(context)};
}

}  // namespace

const Fonts::Face& Fonts::Find(std::string_view name) {
  State& state = GetState();
  auto known = state.faces.find(KeyOf(name));
  const std::string& face = known == state.faces.end() ? state.own : known->second;
  // Kept by typeface, not by name, so names with the same face share one context. Map entries
  // don't move, so references returned earlier stay valid when more are loaded.
  auto loaded = state.loaded.find(face);
  // Looked up first because emplace alone would run Load, and make a new context, on every call.
  if (loaded == state.loaded.end()) loaded = state.loaded.emplace(face, Load(state.map, face)).first;
  return loaded->second;
}

bool Fonts::Has(std::string_view name) {
  // False also for names that Find answers with the game's own typeface.
  return GetState().faces.count(KeyOf(name)) > 0;
}

bool Fonts::IsInCapitals(std::string_view name) {
  return GetState().inCapitals.contains(KeyOf(name));
}

std::optional<TextGradient> Fonts::FindGradient(std::string_view name) {
  auto found = GetState().gradients.find(KeyOf(name));
  return found == GetState().gradients.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace engine
