/*
 * Tests the kept pictures with real files in the temporary folder: first which files go when the
 * folder is too full, then when a picture is drawn and when it is read. The folder is shared by
 * the whole program, so each test ends its use with an empty name.
 */
#include "engine/drawing/DrawnPictures.h"

#include <filesystem>
#include <fstream>
#include <set>

#include <gtest/gtest.h>

#include "engine/basics/Clock.h"

namespace engine {
namespace {

TEST(DrawnPicturesTest, TheLongestUnusedMakeRoomAtTheStart) {
  namespace fs = std::filesystem;
  std::string folder = testing::TempDir() + "drawn_pictures_full";
  fs::remove_all(folder);
  fs::create_directories(folder);
  for (int age = 0; age < 4; ++age) {
    std::string file = folder + "/" + std::to_string(age);
    std::ofstream(file) << "drawing";
    // MakeRoom looks only at sizes and times. Four files make 100 MB; without the oldest it is 75,
    // without the next 50, which is below the limit of 64.
    fs::resize_file(file, 25'000'000);
    fs::last_write_time(file, fs::file_time_type::clock::now() - std::chrono::hours(age));
  }
  DrawnPictures::SetFolder(folder);
  DrawnPictures::SetFolder({});
  std::set<std::string> left;
  for (const auto& file : fs::directory_iterator(folder)) left.insert(file.path().filename());
  EXPECT_EQ(left, (std::set<std::string>{"0", "1"}));
  fs::remove_all(folder);
}

TEST(DrawnPicturesTest, WhatTookLongIsReadTheNextTimeUnlessItsFileIsBroken) {
  namespace fs = std::filesystem;
  auto time = std::make_shared<TestTime>();
  Clock::Replace(time);
  std::string folder = testing::TempDir() + "drawn_pictures_test";
  fs::remove_all(folder);
  DrawnPictures::SetFolder(folder);
  int drawn = 0;
  auto get = [&](std::uint64_t picture, double seconds) {
    auto pixels = DrawnPictures::Get(picture, 2, 1, [&] {
      ++drawn;
      time->Pass(seconds);
      return CardPixels{2, 1, {0xff000000u, static_cast<std::uint32_t>(picture)}};
    });
    EXPECT_EQ(pixels.argb.at(1), picture);
    // Returns the count and resets it, so each expectation sees only its own call.
    return std::exchange(drawn, 0);
  };
  EXPECT_EQ(get(7, 0.1), 1);
  EXPECT_EQ(get(7, 0.1), 0);
  EXPECT_EQ(get(8, 0.001), 1);
  EXPECT_EQ(get(8, 0.001), 1);

  // Leaves the 8 bytes of the sum and 4 of the packed data, which can't be unpacked.
  for (const auto& file : fs::directory_iterator(folder)) fs::resize_file(file, 12);
  EXPECT_EQ(get(7, 0.1), 1);
  EXPECT_EQ(get(7, 0.1), 0);
  DrawnPictures::SetFolder({});
  EXPECT_EQ(get(7, 0.1), 1);
  fs::remove_all(folder);
}

}  // namespace
}  // namespace engine
