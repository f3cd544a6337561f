// What the tests of this room share: the test clock, and a logger that tells them its errors.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/Neighbours.h"
#include "records/SampleDocument.h"

class RecordsTest : public testing::Test {
 protected:
  void SetUp() override {
    Clock::Replace(time);
    neighbours::uploadError.Plug([this](const std::string&, const std::string& text) { errors.push_back(text); });
  }

  template <class T>
  static std::shared_ptr<T> Read(const std::string& json) {
    auto record = objectLogic::convertFromJSON<T>(json);
    EXPECT_TRUE(record) << json;
    return record ? record : std::make_shared<T>();
  }
  // Reads every member that T has, and writes them again.
  template <class T>
  static void ExpectRoundTrip() {
    auto json = SampleDocument::Of<T>();
    EXPECT_EQ(WriteRecord(*Read<T>(json)), json);
  }

  std::shared_ptr<TestTime> time = std::make_shared<TestTime>();
  std::vector<std::string> errors;
};
