#include "host/http.hpp"

#include "../backend/fixture.hpp"

namespace citywalk {
namespace {

class HttpTest : public BackendTest {};

TEST_F(HttpTest, Answers) {
  auto answer = Ask("/index/service-tel");
  EXPECT_TRUE(answer.Reply.Ok()) << answer.Reply.Error;
  EXPECT_EQ(answer.Reply.Body, "");
  EXPECT_EQ(answer.Frames, 1);
}

}  // namespace
}  // namespace citywalk
