/*
 * Feeds MaskSecrets pairs of a text and the result it must give: escaped quotes and nested lists,
 * secrets that are null or a number, key names that stand as plain values, and JSON cut off at
 * different places.
 */
#include "core/Secrets.h"

#include <gtest/gtest.h>

TEST(Secrets, MasksSecretsWhereverTheyStand) {
  struct Case {
    const char *json, *masked;
  };
  // A secret whose text is cut off is masked up to the end, even after a lone backslash, and gets
  // a closing quote that the input lacked.
  for (const Case& each : {Case{R"({"loginToken":"a\"b\\","x":[{"passwordHash" : "c"}],"pushToken":""})",
                                R"({"loginToken":"***","x":[{"passwordHash" : "***"}],"pushToken":"***"})"},
                           {R"({"email":null,"text":"loginToken","list":["email","b"]})",
                            R"({"email":null,"text":"loginToken","list":["email","b"]})"},
                           {R"({"a":1,"sessionToken":"cut of)", R"({"a":1,"sessionToken":"***")"},
                           {R"({"a":1,"sessionToken":"cut off\)", R"({"a":1,"sessionToken":"***")"},
                           {R"({"a":1,"sessionTok)", R"({"a":1,"sessionTok)"},
                           {R"({"receipt":)", R"({"receipt":)"},
                           {R"({"mobileUID":"a guest","uid":7})", R"({"mobileUID":"***","uid":7})"},
                           {"\"", "\""},
                           {"", ""}}) {
    EXPECT_EQ(MaskSecrets(each.json), each.masked);
  }
}
