#pragma once

#include <memory>

class ArenaFetchDataResponse;
class BinhloanFetchDataResponse;
class ChieuhienFetchDataResponse;
class ColoaFetchRegisterDataResponse;
class ColoaGetMapResponse;
class TdcFetchRoomsResponse;
class TdcGetMapResponse;

// What events, arena and wars send in answer to a fetch and later by themselves. It goes into the
// player's model; refused answers, and those for screens that are not open, change nothing.
namespace live_data {

void SyncArenaData(const ArenaFetchDataResponse& reply);
void SyncBinhLoanData(const BinhloanFetchDataResponse& reply);
void SyncChieuHienData(const ChieuhienFetchDataResponse& reply);
void SyncTDCRooms(const TdcFetchRoomsResponse& reply);
void SyncTDCMap(const std::shared_ptr<TdcGetMapResponse>& reply);
void SyncCoLoaBattle(const std::shared_ptr<ColoaGetMapResponse>& reply);
void SyncCoLoaRegister(const std::shared_ptr<ColoaFetchRegisterDataResponse>& reply);

}  // namespace live_data
