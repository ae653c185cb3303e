#pragma once

#include "session/requests/ask.h"

class BuyJackpotResponse;
class TdcFetchRoomsResponse;

// Requests for what lives beside the player's models: events, the arena and the wars. `version` is
// that of the data at hand, 0 for none; `init` begins with new data.
//
// Whoever has fetched any of these is sent its news from then on, until NET_ListenUISync ends them.
// A screen's close does that; where none follows, Once(LiveScreen) is what to call back.
void NET_FetchArena(int32_t version, OnSuccess onResponse, bool init);
void NET_FetchBinhLoan(int32_t version, OnSuccess onResponse, bool init);
void NET_FetchChieuHien(int32_t version, OnSuccess onResponse, bool init);

// A war's map, as somebody who fights there or as a guest.
void NET_Get_TDCMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init);
void NET_ViewTDCMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init);
void NET_COLOA_GetMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init);
void NET_COLOA_ViewMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init);

void NET_TDCFetchRooms(OnReply<TdcFetchRoomsResponse> onResponse, bool showLoading);
void NET_COLOA_FetchRegisteredData(OnSuccess onResponse = {}, bool showLoading = true);

// The lucky draw: type 9 draws once, 10 ten times. Calls back with none when the cash is short.
void NET_Jackpot(int32_t type, int32_t cash, OnReply<BuyJackpotResponse> onResponse,
                 bool needCheck = true, int32_t delayMiliseconds = 0);
