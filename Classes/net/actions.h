#pragma once

/// What a server can be asked for: its number, the server's name for it, and which server.
struct ACTION {
  enum Server { gameServer, chatServer };
  int code;
  const char* name;
  Server server = gameServer;
};

inline constexpr ACTION QZ_ACTION_NONE{-1, nullptr};  ///< a request without a name

// Account
inline constexpr ACTION QZ_ACTION_SERVER_INFO{1, "serverinfo"};
inline constexpr ACTION QZ_ACTION_REGISTER{2, "register"};
inline constexpr ACTION QZ_ACTION_ROLE_CREATE{3, "rolecreate"};
inline constexpr ACTION QZ_ACTION_SAVE_DATA{4, "savedata"};
inline constexpr ACTION QZ_ACTION_ROLE_DATA{5, "roledata"};
inline constexpr ACTION QZ_ACTION_BIND_GUEST{19, "bindguest"};
inline constexpr ACTION QZ_ACTION_ROLE_RENAME{153, "rolerename"};

// Stores, points and recharge
inline constexpr ACTION QZ_ACTION_SHOP{6, "shop"};
inline constexpr ACTION QZ_ACTION_ORDER{7, "order"};
inline constexpr ACTION QZ_ACTION_BUY_GOODS{8, "buygoods"};
inline constexpr ACTION QZ_ACTION_BUY_PURVIEW{9, "buypurview"};
inline constexpr ACTION QZ_ACTION_MYSTERY_SHOP{10, "mysteryshop2"};
inline constexpr ACTION QZ_ACTION_REFRESH_MYSTERY_SHOP{11, "refreshmysteryshop"};
inline constexpr ACTION QZ_ACTION_POINT{33, "point"};
inline constexpr ACTION QZ_ACTION_ORDER_POLLING{58, "orderpolling"};
inline constexpr ACTION QZ_ACTION_TIME_LIMIT_SHOP{60, "timelimitshop"};
inline constexpr ACTION QZ_ACTION_BUY_GOODS_PRICE{62, "buygoodsprice"};
inline constexpr ACTION QZ_ACTION_LOSER_BUY{63, "loserbuy"};
inline constexpr ACTION QZ_ACTION_RECHARGE_INFO{137, "rechargeinfo"};
inline constexpr ACTION QZ_ACTION_MYSTERY_SHOP_BUY{152, "mysteryshopbuy"};

// Gifts, campaigns, mail, draws
inline constexpr ACTION QZ_ACTION_FIRST_PAY_INFO{12, "firstpayinfo"};
inline constexpr ACTION QZ_ACTION_RECEIVE_REWARD{13, "receivereward"};
inline constexpr ACTION QZ_ACTION_ROLE_SIGN_INFO{14, "rolesigninfo"};
inline constexpr ACTION QZ_ACTION_EVENT{15, "event"};
inline constexpr ACTION QZ_ACTION_POINT_EVENT{42, "pointevent"};
inline constexpr ACTION QZ_ACTION_ALL_POINT_EVENTS{43, "allpointevents"};
inline constexpr ACTION QZ_ACTION_MAIL{130, "mail"};
inline constexpr ACTION QZ_ACTION_MAIL_DELETE{131, "maildelete"};
inline constexpr ACTION QZ_ACTION_WELFARE_INFO{136, "welfareinfo"};
inline constexpr ACTION QZ_ACTION_LOTTERY_INFO{155, "lotteryinfo"};
inline constexpr ACTION QZ_ACTION_DRAW_LOTTERY{156, "drawlottery"};
inline constexpr ACTION QZ_ACTION_RECEIVE_INVITE_REWARD{157, "receiveinvitereward"};

// Missions
inline constexpr ACTION QZ_ACTION_TASK_LIST{23, "tasklist"};
inline constexpr ACTION QZ_ACTION_TASK_UPGRADE{24, "taskupgrade2"};
inline constexpr ACTION QZ_ACTION_TASK_ACCEPT{25, "taskaccept"};
inline constexpr ACTION QZ_ACTION_SERVICE_TIME{26, "servicetime"};
inline constexpr ACTION QZ_ACTION_GUILD_TASK_ACCEPT{109, "gtaskaccept"};

// Other players
inline constexpr ACTION QZ_ACTION_ROLE_TOP{16, "roletop"};
inline constexpr ACTION QZ_ACTION_ROLE_INFO{17, "roleinfo"};
inline constexpr ACTION QZ_ACTION_PET_INFO{18, "petinfo"};
inline constexpr ACTION QZ_ACTION_CHAT_RECEIVE{30, "chatreceive", ACTION::chatServer};
inline constexpr ACTION QZ_ACTION_CHAT_PREVIEW{31, "chatpreview", ACTION::chatServer};
inline constexpr ACTION QZ_ACTION_CHAT_SEND{32, "chatsend", ACTION::chatServer};
inline constexpr ACTION QZ_ACTION_BULLETIN{40, "bulletin"};
inline constexpr ACTION QZ_ACTION_HIRE{132, "hire"};
inline constexpr ACTION QZ_ACTION_HIRE_REFRESH{133, "hirerefresh"};
inline constexpr ACTION QZ_ACTION_HIRE_CONFIRM{134, "hireconfirm"};
inline constexpr ACTION QZ_ACTION_HIRE_LOG{135, "hirelog"};
inline constexpr ACTION QZ_ACTION_ADD_FRIEND{145, "addfriend"};
inline constexpr ACTION QZ_ACTION_FRIEND_LIST{146, "friendlist"};
inline constexpr ACTION QZ_ACTION_GIVE_POPULARITY{147, "givepopularity"};
inline constexpr ACTION QZ_ACTION_POPULARITY_RANK{148, "popularityrank"};
inline constexpr ACTION QZ_ACTION_DEL_FRIEND{149, "delfriend"};
inline constexpr ACTION QZ_ACTION_PK_FRIEND{150, "pkfriend"};

// Player against player
inline constexpr ACTION QZ_ACTION_PK_LIST{27, "pklist"};
inline constexpr ACTION QZ_ACTION_PK_ENEMY{28, "pkenemy"};
inline constexpr ACTION QZ_ACTION_PK_WIN{29, "pkwin"};
inline constexpr ACTION QZ_ACTION_ONLINE_PK_RESULT{34, "olpkresult"};
inline constexpr ACTION QZ_ACTION_ONLINE_PK_INFO{35, "olpkinfo"};
inline constexpr ACTION QZ_ACTION_ISLAND_LIST{140, "islandlist"};
inline constexpr ACTION QZ_ACTION_ISLAND_INFO{141, "islandinfo"};
inline constexpr ACTION QZ_ACTION_SNATCH_ISLAND{142, "snatchisland"};
inline constexpr ACTION QZ_ACTION_SNATCH_END{143, "snatchend"};
inline constexpr ACTION QZ_ACTION_DEFENSE_LOG{144, "defenselog"};

// Levels
inline constexpr ACTION QZ_ACTION_LEVEL_ENTER{36, "levelenter"};
inline constexpr ACTION QZ_ACTION_LEVEL_VICTORY{37, "lvvictory"};
inline constexpr ACTION QZ_ACTION_LEVEL_LOTTERY{38, "lvlottery"};
inline constexpr ACTION QZ_ACTION_LEVEL_DATA{48, "leveldata"};
inline constexpr ACTION QZ_ACTION_GHOST_TOWN{49, "ghosttown"};
inline constexpr ACTION QZ_ACTION_GHOST_TOWN_RANK{50, "ghosttownrank"};
inline constexpr ACTION QZ_ACTION_GHOST_SHOP_REFRESH{51, "ghostshoprefresh"};
inline constexpr ACTION QZ_ACTION_GHOST_SHOP_BUY{52, "ghostshopbuy"};
inline constexpr ACTION QZ_ACTION_RELAY_LEVEL_LIST{53, "relaylevellist"};
inline constexpr ACTION QZ_ACTION_RELAY_PROGRESS_LIST{54, "relayprogresslist"};

// Bag, equipment and pets
inline constexpr ACTION QZ_ACTION_BUY_TRIONES_PRICE{44, "buytrionesprice"};
inline constexpr ACTION QZ_ACTION_BUY_TRIONES{45, "buytriones"};
inline constexpr ACTION QZ_ACTION_BUY_BAG_PRICE{46, "buybagprice"};
inline constexpr ACTION QZ_ACTION_BUY_BAG{47, "buybag"};
inline constexpr ACTION QZ_ACTION_ENHANCE_ITEM{64, "enhanceitem"};
inline constexpr ACTION QZ_ACTION_CROSS_DISASTER_INFO{138, "crossdisasterinfo"};
inline constexpr ACTION QZ_ACTION_CROSS_DISASTER{139, "crossdisaster"};

// Guild
inline constexpr ACTION QZ_ACTION_GUILD_CREATE{66, "gcreate"};
inline constexpr ACTION QZ_ACTION_GUILD_INFO{67, "ginfo"};
inline constexpr ACTION QZ_ACTION_GUILD_APPLY{68, "gapply"};
inline constexpr ACTION QZ_ACTION_GUILD_LIST{69, "glist"};
inline constexpr ACTION QZ_ACTION_GUILD_SEARCH{70, "gsearch"};
inline constexpr ACTION QZ_ACTION_GUILD_APPLY_LIST{71, "gapplylist"};
inline constexpr ACTION QZ_ACTION_GUILD_EXAMINE{72, "gexamine"};
inline constexpr ACTION QZ_ACTION_GUILD_APPLY_SETTING{73, "gapplysetting"};
inline constexpr ACTION QZ_ACTION_GUILD_QUIT{74, "gquit"};
inline constexpr ACTION QZ_ACTION_GUILD_KICKOUT{75, "gkickout"};
inline constexpr ACTION QZ_ACTION_GUILD_PROMOTION{76, "gpromotion"};
inline constexpr ACTION QZ_ACTION_GUILD_EXTERNAL{77, "gexternal"};
inline constexpr ACTION QZ_ACTION_GUILD_INTERNAL{78, "ginternal"};
inline constexpr ACTION QZ_ACTION_GUILD_TIMELINE{79, "gtimeline"};
inline constexpr ACTION QZ_ACTION_GUILD_DOMAIN{88, "gdomain"};
inline constexpr ACTION QZ_ACTION_GUILD_DOMAIN_DETAIL{89, "gdomaindetail"};
inline constexpr ACTION QZ_ACTION_GUILD_HOMELAND{90, "ghomeland"};
inline constexpr ACTION QZ_ACTION_GUILD_RENAME{154, "guildrename"};

// Guild buildings
inline constexpr ACTION QZ_ACTION_GUILD_BUILD{80, "gbuild"};
inline constexpr ACTION QZ_ACTION_GUILD_BLESS{81, "gbless"};
inline constexpr ACTION QZ_ACTION_GUILD_SHOP{82, "gshop"};
inline constexpr ACTION QZ_ACTION_GUILD_SHOP_BUY{83, "gshopbuy"};
inline constexpr ACTION QZ_ACTION_GUILD_DUNGEON{84, "gdungeon"};
inline constexpr ACTION QZ_ACTION_GUILD_DUNGEON_ENTER{85, "gdungeonenter"};
inline constexpr ACTION QZ_ACTION_GUILD_STORAGE{86, "gstorage"};
inline constexpr ACTION QZ_ACTION_GUILD_STORAGE_DONATE{87, "gstoragedonate"};
inline constexpr ACTION QZ_ACTION_GUILD_BUILDING_LIST{91, "gblist"};
inline constexpr ACTION QZ_ACTION_GUILD_BUILDING_INFO{92, "gbuildinginfo"};
inline constexpr ACTION QZ_ACTION_GUILD_CONSTRUCTION{93, "gconstruction"};
inline constexpr ACTION QZ_ACTION_GUILD_BUY_PURVIEW_PRICE{94, "gbuypurviewprice"};
inline constexpr ACTION QZ_ACTION_GUILD_BUY_PURVIEW{95, "gbuypurview"};
inline constexpr ACTION QZ_ACTION_GUILD_UPGRADE_INFO{96, "gbupinfo"};
inline constexpr ACTION QZ_ACTION_GUILD_UPGRADE_DONE{97, "gbupdone"};
inline constexpr ACTION QZ_ACTION_GUILD_UPGRADE{98, "gbup"};
inline constexpr ACTION QZ_ACTION_GUILD_UPGRADE_CONDITIONAL{99, "gbupconditional"};
inline constexpr ACTION QZ_ACTION_GUILD_BUILDING_DONE_INFO{100, "gbdoneinfo"};
inline constexpr ACTION QZ_ACTION_GUILD_BUILDING_DONE{101, "gbdone"};
inline constexpr ACTION QZ_ACTION_GUILD_INVASION_INFO{102, "gmidefinfo"};
inline constexpr ACTION QZ_ACTION_GUILD_INVASION{103, "gmidef"};
inline constexpr ACTION QZ_ACTION_GUILD_BUY_PROTECTED{104, "gbuyprotected"};
inline constexpr ACTION QZ_ACTION_GUILD_SKILL_UP{105, "gskillup"};
inline constexpr ACTION QZ_ACTION_GUILD_SKILL_SAVE{106, "gskillsave"};
inline constexpr ACTION QZ_ACTION_GUILD_PRAY_EQUIPS_UP{107, "gprayequipsup"};
inline constexpr ACTION QZ_ACTION_GUILD_PRAY_EQUIPS_SAVE{108, "gprayequipssave"};
inline constexpr ACTION QZ_ACTION_GUILD_EXCHANGE_ITEM{129, "gexchangeitem"};

// Guild wars
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_LIST{110, "gilist"};
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_INFO{111, "giinfo"};
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_DECLARE_WAR{112, "gideclarewar"};
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_LINEUP{113, "gilineup"};
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_LINEUP_SAVE{114, "gilineupsave"};
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_JOIN_ARMY{115, "gijoinarmy"};
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_RECORDING_LIST{116, "girecordinglist"};
inline constexpr ACTION QZ_ACTION_GUILD_ISLAND_PLAY_RECORDING{117, "giplayrecording"};
inline constexpr ACTION QZ_ACTION_GUILD_DECLARE_WAR{118, "gdeclarewar"};
inline constexpr ACTION QZ_ACTION_GUILD_MAKE_WAR{119, "gmakewar"};
inline constexpr ACTION QZ_ACTION_GUILD_BATTLE_TEAM_INFO{120, "gbattleteaminfo"};
inline constexpr ACTION QZ_ACTION_GUILD_DEPLOY_INFO{121, "gdeployinfo"};
inline constexpr ACTION QZ_ACTION_GUILD_SAVE_DEPLOY{122, "gsavedeploy"};
inline constexpr ACTION QZ_ACTION_GUILD_SERVER_WAR_INFO{123, "gserverwarinfo"};
inline constexpr ACTION QZ_ACTION_GUILD_LETTER{124, "gletter"};
inline constexpr ACTION QZ_ACTION_GUILD_DECIDE_LETTER{125, "gdecideletter"};
inline constexpr ACTION QZ_ACTION_GUILD_FORCE_DECLARE{126, "gforcedeclare"};
inline constexpr ACTION QZ_ACTION_GUILD_ENTER_DECLARE_WAR{127, "genterdeclarewar"};
inline constexpr ACTION QZ_ACTION_GUILD_EXIT_DECLARE_WAR{128, "gexitdeclarewar"};
