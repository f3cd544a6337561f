/*
 * Checks that the login messages survive a round trip through their written form.
 */
#include "records/User.h"
#include "records/login/LoginRecords.h"

#include "records/RecordsTest.h"

using namespace objectLogic;

TEST_F(RecordsTest, LoginsTravelWithEveryMember) {
  ExpectRoundTrip<login>();
  ExpectRoundTrip<loginResponse>();
  ExpectRoundTrip<finishLoginRequest>();
  ExpectRoundTrip<loginCompleteResponse>();
  ExpectRoundTrip<AdjustDataChange>();
  // Comes last, so it covers all the round trips above.
  EXPECT_THAT(errors, testing::IsEmpty());
}
