// The designs of the stand-in's pop-ups, on posters of 1400 by 900.
#pragma once

#include "desk/game/Sales.h"

namespace desk {

using Address = std::function<std::string()>;

struct Area {
  int left, top, width, height;
};
Json OlderText(const std::string& text, Area area, int size, const char* color, int outline = 4);

std::string PosterOf(const Sale& sale);  // the name of its picture
void DesignSale(Json& record, const Sale& sale, const std::string& poster, const std::string& burst,
                const Json& voucher);  // the one that it pays more with; null: none
// For one that sells nothing: words on the right, and a button that does this.
Json DesignNews(const std::string& poster, const std::string& title, const std::string& words,
                const std::string& caption, Json action);
Json DesignOlderNews(const std::string& poster, const std::string& title, const std::string& words,
                     const std::string& caption, Json action);  // the same without a design

}  // namespace desk
