/*
 * Puts a request into its envelope, reads the envelope of what arrives, and hands a reply's fields
 * to its own decoder.
 */
#include "protocol/wire/messages.h"

NetRequest NetRequest::Create(int64_t requestId, const std::string& session, Request request) {
  // Without data there is no envelope either: Cmd 1 becomes the single byte 01.
  if (!request.Data) return NetRequest(wire::Bytes(static_cast<size_t>(request.Cmd), 0x01));
  FBEncode& en = *request.Data;
  en.addString(NetMessage::TOKEN, session);
  en.addLong(NetMessage::ID, requestId);
  en.addInt(NetMessage::CMD, request.Cmd);
  return NetRequest(en.toByteArray());
}

NetMessage::NetMessage(MsgDecode data) : MsgData(std::move(data)) {
  ResponseId = MsgData.getLong(ID);
  MsgCmd = MsgData.getInt(CMD);
  Status = MsgData.getInt(STATUS);
  // A success may lack the two fields below, whose getters would raise on a missing key.
  if (Status == 0) return;
  IsDisconnected = MsgData.getBoolean(IS_DISCONNECT);
  MsgError = MsgData.getString(ERROR_TEXT);
}

void MsgReceiveResponse::Init(std::shared_ptr<const NetMessage> netMsg) {
  NetMsg = std::move(netMsg);
  DecodeMsg(NetMsg->MsgData);
}
