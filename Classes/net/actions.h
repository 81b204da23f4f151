#pragma once

/// An action that a request asks a server for: its number, its name in the request's body, and which server. Most are
/// defined in the request's own row (`RequestType`). Here are those that several files use.
struct ACTION {
  enum Server { gameServer, chatServer };
  int code;
  const char* name;
  Server server = gameServer;
};

inline constexpr ACTION QZ_ACTION_NONE{-1, nullptr};  ///< for requests without an action name

inline constexpr ACTION QZ_ACTION_SAVE_DATA{4, "savedata"};
inline constexpr ACTION QZ_ACTION_SHOP{6, "shop"};
inline constexpr ACTION QZ_ACTION_BUY_GOODS{8, "buygoods"};
inline constexpr ACTION QZ_ACTION_RECEIVE_REWARD{13, "receivereward"};
inline constexpr ACTION QZ_ACTION_EVENT{15, "event"};
inline constexpr ACTION QZ_ACTION_ROLE_INFO{17, "roleinfo"};
inline constexpr ACTION QZ_ACTION_BIND_GUEST{19, "bindguest"};
inline constexpr ACTION QZ_ACTION_TASK_ACCEPT{25, "taskaccept"};
inline constexpr ACTION QZ_ACTION_CHAT_RECEIVE{30, "chatreceive", ACTION::chatServer};
inline constexpr ACTION QZ_ACTION_POINT{33, "point"};
inline constexpr ACTION QZ_ACTION_LEVEL_ENTER{36, "levelenter"};
inline constexpr ACTION QZ_ACTION_LEVEL_VICTORY{37, "lvvictory"};
inline constexpr ACTION QZ_ACTION_LEVEL_LOTTERY{38, "lvlottery"};
inline constexpr ACTION QZ_ACTION_LEVEL_DATA{48, "leveldata"};
inline constexpr ACTION QZ_ACTION_GUILD_PROMOTION{76, "gpromotion"};
inline constexpr ACTION QZ_ACTION_GUILD_TASK_ACCEPT{109, "gtaskaccept"};
inline constexpr ACTION QZ_ACTION_MAIL{130, "mail"};
inline constexpr ACTION QZ_ACTION_HIRE{132, "hire"};
