/*
 * Starts the game_server program that lies beside the test program and talks to it as a game
 * would. Its first line of output is its address and has to be read before any request. One test
 * lets scripts order faulty replies, the other fetches an answer and then expects a clean exit.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/net/http_client.h"
#include "engine/stage/director.h"
#include "host/game.h"
#include "host/process.h"
#include "host/script.h"
#include "tests/folder.h"

namespace host {
namespace {

Words serverCommand() { return {std::filesystem::read_symlink("/proc/self/exe").replace_filename("game_server")}; }

TEST(ServerTest, ScriptsCanInjectFaults) {
  struct NoGame : engine::Application {
    bool launched() override { return true; }
  };
  Helper server(serverCommand());
  setenv("GAME_SERVER", server.readLine().c_str(), 1);
  Folder folder;
  // The second text isn't JSON, so the script's line has to fail instead of being ignored.
  for (const auto& [fault, good] : {std::pair{R"({"reply": {"code": 1010}, "times": 1})", true}, {"no JSON", false}}) {
    Game game(folder.folder);
    game.followFrames(0);
    game.launch(std::make_unique<NoGame>());
    const std::string script = folder.write("a.play", std::string("server point ") + fault + "\n");
    EXPECT_EQ(playScript(script, 1, game, nullptr).held, good) << Folder::said;
  }
}

TEST(ServerTest, AnswersUntilItsInputIsClosed) {
  Helper server(serverCommand());
  auto* request = engine::make<engine::HttpRequest>(server.readLine() + "/manifest");
  std::string answer;
  request->onAnswer = [&](engine::HttpRequest*, const engine::HttpResponse& response) { answer = response.body; };
  engine::httpClient().followFrames();
  engine::httpClient().send(request);
  // The client follows the frames, so the answer arrives only while they run.
  for (int frame = 0; frame < 3; ++frame) engine::director().runFrame(1.f / 30);
  EXPECT_NE(answer.find("resource"), std::string::npos) << answer;
  engine::httpClient().close();
  EXPECT_EQ(server.finish(), 0);
}

}  // namespace
}  // namespace host
