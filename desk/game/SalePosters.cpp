/*
 * Builds the JSON that lays out pop-ups for sales and news, in two forms. The newer one collects
 * everything in a `popupDesign`, with a block for each price; the older one writes its members
 * straight into the record. DesignSale chooses by the look of the sale, while news have a function
 * for either form. All of them start from Structure, which gives picture, close button and
 * heading, and append their texts to it. Nothing is kept between calls, but the end of a sale
 * depends on the clock.
 */
#include "desk/game/SalePosters.h"

namespace desk {
namespace {

// The numbers themselves go out as `textType`, so they can't be renumbered freely.
enum TextType { OldCoins = 1, CoinsAmount = 3, VipPoints = 4 };

// Left, top, width and height. Places count from the middle of the poster, and `top` grows
// upwards: the heading is at 370, the countdown at -385 near the lower edge.
constexpr Area Poster{0, 0, 1400, 900}, Heading{0, 370, 760, 110}, Promise{0, 256, 1100, 64};
constexpr Area CloseButton{650, 350, 100, 100}, Countdown{0, -385, 340, 80};

Json Placed(Area area, Json::Object more = {}) {
  return With(Json::Object{{"left", area.left}, {"top", area.top}, {"width", area.width}, {"height", area.height}},
              more);
}

// This form calls its text `txt`, whereas OlderText writes `text`; the two can't stand in for each
// other.
Json Words(const std::string& text, Area area, int size, const char* gradient = "NONE") {
  return Placed(area, {{"txt", text}, {"fontSize", size}, {"gradientType", gradient}});
}

Json Typed(TextType type, Json words) {
  At(words, "textType") = static_cast<int>(type);
  return words;
}

// The label has no area of its own and switches off both settings for size and place; only the
// button is placed.
Json Button(const std::string& caption, Area area) {
  Json label = Json::Object{{"txt", caption}, {"setWidthHeight", false}, {"setLocalPositon", false}};
  Json shadow = Json::Object{{"unityColor", Json::Object{{"r", 0}, {"g", 0}, {"b", 0}, {"a", 0.4}}},
                             {"effectDistance", Json::Object{{"x", 0}, {"y", -9}}}};
  return Placed(area, {{"spriteName", "button_green"}, {"text", label}, {"shadow", shadow}});
}

// The heading goes into a list of one, because the callers append further texts to it.
Json Structure(const std::string& poster, const Json& heading) {
  return Json::Object{{"image", Placed(Poster, {{"src", poster}})},
                      {"buttonClose", Placed(CloseButton, {{"spriteName", "close"}})},
                      {"texts", Json::List(1, heading)}};
}

// Cuts time into stretches of `lasts` and gives the end of the current one, so calls within a
// stretch agree. With a length of 100, the moments 250 and 299 give 300, and 300 itself gives 400.
// `lasts` must not be 0; callers test that first.
std::string EndOf(const Sale& sale) {
  return DateText((Now() / sale.lasts + 1) * sale.lasts);
}

// A sale without a rest gets a fixed end. One with a rest gets both lengths in whole minutes
// instead, and no date.
Json TimerOf(const Sale& sale) {
  Json timer = Json::Object{{"isWhiteColor", true}, {"textDesign", Placed(Countdown)}};
  if (sale.rests == 0) {
    At(timer, "endDate") = EndOf(sale);
  } else {
    At(timer, "saleDuration") = sale.lasts / Minute;
    At(timer, "saleCooldown") = sale.rests / Minute;
  }
  return timer;
}

// ---- Blocks

Json Block(int index, Json button, Json::List texts) {
  return Json::Object{{"blockIndex", index}, {"btnUIData", button}, {"blockTexts", texts}};
}

// For a sale with one price. Everything sits around 295, in the right half of the poster.
Json OnlyBlock() {
  return Block(0, Button("{price}", {295, -236, 440, 130}),
               {Typed(CoinsAmount, Words("{coins}", {295, 40, 560, 170}, 110, "GOLD")),
                Typed(VipPoints, Words("+{VIPPOINTS} VIP points", {295, -100, 520, 56}, 40))});
}

// Made for the indexes 0 to 2, which land at -420, 0 and 420. The places count from the poster's
// middle, other than in Card.
Json OneOfThree(int index) {
  int x = 420 * (index - 1);
  return Block(index, Button("{price}", {x, -272, 320, 116}),
               {Typed(CoinsAmount, Words("{coins}", {x, -96, 344, 122}, 64, "GOLD")),
                Typed(VipPoints, Words("+{VIPPOINTS} VIP points", {x, -181, 340, 50}, 40))});
}

// All within it count from the card's middle.
Json Card(int index, int count) {
  // The row is centred for whatever count: two cards stand at -210 and 210, three at -420, 0 and
  // 420. Only cards show the old amount beside the new one.
  return With(Block(index, Button("{price}", {0, -240, 320, 116}),
                    {Typed(OldCoins, Words("Was {OLDVORACOINS}", {0, -22, 340, 44}, 30)),
                     Typed(CoinsAmount, Words("{coins}", {0, -86, 344, 80}, 64, "GOLD")),
                     Typed(VipPoints, Words("+{VIPPOINTS} VIP points", {0, -150, 340, 50}, 40))}),
              {{"left", 420 * index - 210 * (count - 1)}, {"top", -30}});
}

// ---- Without a design

Json OlderButton(const std::string& caption) {
  // The same area as in OnlyBlock and DesignNews, so the button has one place in both forms.
  return Placed({295, -236, 440, 130},
                {{"spriteName", "button_green"}, {"text", OlderText(caption, {0, 6, 380, 90}, 60, "#FFFFFF")}});
}

Json OlderHeading(const std::string& title) {
  return OlderText(title, Heading, 84, "#FFDF57");
}

// Adds to the record and keeps what it held before. There is one text for coins and one button,
// whatever the number of prices, and the countdown knows only an end, not a rest.
void LayOutOlder(Json& record, const Sale& sale, const std::string& poster, const Json& voucher) {
  record = With(record, Structure(poster, OlderHeading(sale.poster.title)).Members());
  for (const Json& text : {OlderText(sale.poster.promise, Promise, 44, "#FFFFFF"),
                           OlderText("{coins}", {295, 50, 560, 150}, 110, "#FFDF57"),
                           OlderText("+{VIPPOINTS} VIP points", {295, -90, 520, 56}, 40, "#FFFFFF")})
    Append(At(record, "texts"), text);
  At(record, "buttonAction") = Json::List{OlderButton("{price}")};
  if (!voucher.IsNull())
    At(record, "voucherIndication") = Json::Object{{"text", "+{{VOUCHERINDECATION}}%"}, {"left", -600}, {"top", 290}};
  if (sale.lasts > 0)
    At(record, "onTimeSale") = Placed({0, -350, 340, 70}, {{"endDate", EndOf(sale)}, {"fontSize", 48}});
}

}  // namespace

// The outline's colour is written twice, as hex and as parts of 1: 2A is 42 of 255, or 0.16.
// Whoever changes one has to change the other.
Json OlderText(const std::string& text, Area area, int size, const char* color, int outline) {
  // Sales read the one colour of the outline, notices the other.
  return Placed(
      area, {{"text", text},
             {"fontSize", size},
             {"autoSize", true},
             {"align", "center"},
             {"color", color},
             {"outline", Json::Object{{"x", outline},
                                      {"color", "#2A0944"},
                                      {"colorUnity", Json::Object{{"r", 0.16}, {"g", 0.04}, {"b", 0.27}, {"a", 1}}}}}});
}

// Gives a name without suffix. With cards only the colour counts, even if a thing is named;
// otherwise the thing decides, or else the number of prices: three of them in red need
// "Desk/sale_red_3".
std::string PosterOf(const Sale& sale) {
  if (sale.look == SaleLook::Blocks) return "Desk/sale_" + sale.poster.colour;
  if (!sale.poster.thing.empty()) return fmt::format("Desk/sale_{}_{}", sale.poster.colour, sale.poster.thing);
  return fmt::format("Desk/sale_{}_{}", sale.poster.colour, sale.cents.size());
}

void DesignSale(Json& record, const Sale& sale, const std::string& poster, const std::string& burst,
                const Json& voucher) {
  if (sale.look == SaleLook::Older) return LayOutOlder(record, sale, poster, voucher);
  bool hasCards = sale.look == SaleLook::Blocks;
  int count = static_cast<int>(sale.cents.size());
  Json design = Structure(poster, Words(sale.poster.title, Heading, 84, "GOLD"));
  At(design, "isUsingPrefabs") = !hasCards;
  Append(At(design, "texts"), Words(sale.poster.promise, Promise, 44));
  // One block for each price, and the index of the block is the place of its price in
  // `sale.cents`.
  for (int i = 0; i < count; ++i)
    Append(At(design, "buttonBlocks"), hasCards ? Card(i, count) : count == 1 ? OnlyBlock() : OneOfThree(i));
  if (sale.lasts > 0) At(design, "onTimeSale") = TimerOf(sale);
  if (!voucher.IsNull())
    At(design, "voucherIndication") = Json::Object{{"imageData", Placed({-600, 290, 220, 220})},
                                                   {"childText", Json::Object{{"txt", "{{VOUCHERINDECATION}}%"}}},
                                                   {"endTime", voucher["endDate"]}};
  // The picture goes into the record and its place into the design, each as a list of one, so the
  // two lists have to stay equally long. Cards have neither.
  if (!hasCards) {
    At(record, "percentageImages") = Json::List{burst};
    At(design, "percentageImagesStyleList") = Json::List{Placed({622, 190, 190, 190})};
  }
  At(record, "isExtras") = sale.look == SaleLook::Extras;
  // Comes last, since the record takes the design as it is at this point.
  At(record, "popupDesign") = design;
}

Json DesignNews(const std::string& poster, const std::string& title, const std::string& words,
                const std::string& caption, Json action) {
  Json design = Structure(poster, Words(title, Heading, 84, "GOLD"));
  Append(At(design, "texts"), Words(words, {295, 5, 550, 320}, 54));
  // The action stands beside the button's looks here, while DesignOlderNews puts it inside the
  // button.
  At(design, "buttonAction") =
      Json::Object{{"clickActionData", action}, {"btnUIData", Button(caption, {295, -236, 440, 130})}};
  return Json::Object{{"popupDesign", design}};
}

Json DesignOlderNews(const std::string& poster, const std::string& title, const std::string& words,
                     const std::string& caption, Json action) {
  Json record = Structure(poster, OlderHeading(title));
  Append(At(record, "texts"), OlderText(words, {295, 10, 540, 300}, 52, "#FFFFFF"));
  // The button has to be there before its action is added; the other way round it would overwrite
  // the action.
  At(record, "buttonAction") = OlderButton(caption);
  At(record, "buttonAction/action") = action;
  return record;
}

}  // namespace desk
