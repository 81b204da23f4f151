#include <gtest/gtest.h>

#include <filesystem>

#include "engine/net/http_client.h"
#include "engine/stage/director.h"
#include "host/process.h"

namespace host {
namespace {

TEST(ServerTest, AnswersAsLongAsItIsNeeded) {
  Helper server({std::filesystem::read_symlink("/proc/self/exe").replace_filename("game_server")});
  auto* request = engine::make<engine::HttpRequest>(server.readLine());
  std::string answer;
  request->onAnswer = [&](engine::HttpRequest*, const engine::HttpResponse& response) { answer = response.body; };
  engine::httpClient().followFrames();
  engine::httpClient().send(request);
  for (int frame = 0; frame < 3; ++frame) engine::director().runFrame(1.f / 30);
  EXPECT_NE(answer.find("resource"), std::string::npos) << answer;
  engine::httpClient().close();
  EXPECT_EQ(server.finish(), 0);
}

}  // namespace
}  // namespace host
