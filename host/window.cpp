/*
 * Runs the game in an SDL window. Each round of the loop in playInWindow waits for its time,
 * passes the waiting events to handle, then runs and shows one frame. Keys go to the game as
 * controls, or to the on-screen keyboard's text while that is open.
 */
#include "host/window.h"

#include <SDL.h>

#include "engine/controls/keyboard.h"
#include "engine/draw/late_pictures.h"
#include "engine/stage/director.h"
#include "host/game.h"
#include "host/pace.h"
#include "host/screen.h"

namespace host {
namespace {

struct Key {
  SDL_Scancode code;
  const char* control;
};

// Several keys may share a control. A key that isn't listed does nothing in the game.
constexpr Key kKeys[] = {
    {SDL_SCANCODE_LEFT, "left"}, {SDL_SCANCODE_A, "left"},     {SDL_SCANCODE_RIGHT, "right"},
    {SDL_SCANCODE_D, "right"},   {SDL_SCANCODE_UP, "up"},      {SDL_SCANCODE_W, "up"},
    {SDL_SCANCODE_DOWN, "down"}, {SDL_SCANCODE_S, "down"},     {SDL_SCANCODE_J, "attack"},
    {SDL_SCANCODE_K, "jump"},    {SDL_SCANCODE_SPACE, "jump"}, {SDL_SCANCODE_U, "skill1"},
    {SDL_SCANCODE_I, "skill2"},  {SDL_SCANCODE_O, "skill3"},   {SDL_SCANCODE_P, "skill4"},
    {SDL_SCANCODE_L, "magic"},   {SDL_SCANCODE_H, "hyper"},    {SDL_SCANCODE_ESCAPE, "pause"},
};

void keyDown(Game& game, SDL_Scancode code, bool down) {
  engine::Keyboard& keyboard = engine::keyboard();
  // Releases reach the game even while the keyboard is open. Otherwise a control held when it
  // opened would stay down.
  if (!keyboard.isOpen() || !down) {
    for (const Key& key : kKeys)
      if (key.code == code) game.key(key.control, down);
  } else if (code == SDL_SCANCODE_BACKSPACE) {
    // Letters don't come this way, but as SDL_TEXTINPUT. SDL repeats a held key, so holding this
    // one erases on.
    keyboard.erase();
  } else if (code == SDL_SCANCODE_RETURN || code == SDL_SCANCODE_ESCAPE) {
    keyboard.close();
  }
}

void handle(const SDL_Event& event, Game& game, const Screen& screen) {
  // The event is a union, so this is valid for the finger events only.
  const SDL_TouchFingerEvent& touch = event.tfinger;
  const int finger = static_cast<int>(touch.fingerId);
  switch (event.type) {
    case SDL_FINGERDOWN:
      game.press(finger, screen.toStage({touch.x, touch.y}));
      break;
    case SDL_FINGERMOTION:
      game.move(finger, screen.toStage({touch.x, touch.y}));
      break;
    case SDL_FINGERUP:
      game.release(finger, screen.toStage({touch.x, touch.y}));
      break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      keyDown(game, event.key.keysym.scancode, event.type == SDL_KEYDOWN);
      break;
    case SDL_TEXTINPUT:
      engine::keyboard().type(event.text.text);
      break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) game.leave();
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) game.comeBack();
      break;
    case SDL_QUIT:
      game.leave();  // the game then saves, as on a phone
      engine::director().end();
      break;
  }
}

}  // namespace

void playInWindow(Game& game, Screen& screen) {
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");  // the mouse is one more finger
  // No mouse events from touches, so that one touch doesn't count twice.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  // SDL may start with text input switched on. From here on it follows the game's keyboard.
  SDL_StopTextInput();
  engine::keyboard().onSwitch = [](bool open) { open ? SDL_StartTextInput() : SDL_StopTextInput(); };
  engine::latePictures().letComeLate(true);
  Pace pace;
  while (!engine::director().hasEnded()) {
    const float seconds = pace.wait();
    // Read after the wait, so the frame gets the latest input. After SDL_QUIT this round still
    // runs its frame before the loop ends.
    for (SDL_Event event; SDL_PollEvent(&event);) handle(event, game, screen);
    game.runFrame(seconds);
    screen.show();
  }
}

}  // namespace host
