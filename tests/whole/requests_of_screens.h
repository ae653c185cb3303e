#pragma once

#include <string_view>

// What each screen asks of the server as it opens and as it closes, without anybody touching
// anything; names are those of schema/messages. What leads there has a row of its own, and the
// castle lies below all. A screen that asks for nothing has none.
struct RequestsOfScreen {
  std::string_view screen, opens, closes = "";
};

constexpr RequestsOfScreen kRequestsOfScreens[] = {
    {"ArenaUI", "ArenaFetchData", "ListenUi"},
    {"BinhLoanUI", "BinhloanFetchData", "ListenUi"},
    {"BinhLoanResultUI", "FetchBinhLoanLastLeaderboard"},
    {"BinhLoanTopChampionUI", "FetchBinhLoanTopChampion"},
    {"CampaignChestUI", "OpenCampaignChest"},
    {"ChieuHienEventUI", "ChieuhienFetchData", "ListenUi"},
    {"CoLoaWarBattleUI", "ColoaGetMap", "ListenUi"},
    {"CoLoaWarLastRankUI", "ColoaLastTop"},
    {"CoLoaWarRankUI", "ColoaTop"},
    {"ColoaWarRegisterUI", "ColoaFetchRegisterData", "ListenUi"},
    {"FightingUI", "FetchOpponens"},
    {"FriendsUI", "FriendFetch"},
    {"GuildSceneUI", "FetchMyGuild", "ListenUi"},
    {"HomeUI", "", "ColoaFetchRegisterData ListenUi"},  // when the next war for the castle begins
    {"HeroRebornUI", "ReviewReborn"},
    {"HeroRetireUI", "ReviewQuyanGift"},
    {"JackpotUI", "FetchJackpot"},
    {"ListGuildUI", "FetchListGuild"},
    {"ThanhDamLastTopUI", "TdcPullLastTop"},
    {"ThanhDamWarUI", "ListenUi TdcFetchRooms", "ListenUi"},
    {"TileBattleBossUI", "TdcGetTile"},
    {"TileBattleEnemyBaseUI", "TdcGetTile"},
    {"TileBattleEnemyUI", "TdcGetTile"},
    {"TileBattlePlayerBaseUI", "TdcGetTile"},
    {"TileBattlePlayerUI", "TdcGetTile"},
    {"TileBattleTopUI", "TdcPullTop"},
    {"TileBattleUI", "TdcGetMap", "ListenUi"},
};

constexpr const char* kWhatToDo =
    " is asked of the server, and no row says so. Ask only for what the player needs there. If he "
    "does need it, write it into the screen's row in tests/whole/requests_of_screens.h; names that "
    "come more than once stand there as often.";
