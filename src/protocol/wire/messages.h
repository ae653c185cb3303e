#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "protocol/wire/fb_encode.h"
#include "protocol/wire/msg_decode.h"

// One command with its fields. Sending it uses it up.
class Request {
 public:
  Request(int32_t cmd, std::optional<FBEncode> data) : Cmd(cmd), Data(std::move(data)) {}
  static Request CreateWithCmd(int32_t cmd) {
    return {cmd, FBEncode()};
  }  // a command without fields

  int32_t Cmd;
  std::optional<FBEncode> Data;  // none in the keep-alive ping
};

// A request in its envelope, ready to send.
class NetRequest {
 public:
  static NetRequest Create(int64_t requestId, const std::string& session, Request request);

  const wire::Bytes& ToArray() const { return bytes_; }

 private:
  explicit NetRequest(wire::Bytes bytes) : bytes_(std::move(bytes)) {}
  wire::Bytes bytes_;
};

// What a server sent: an answer to the request with `ResponseId`, or a push when that is 0 or less.
struct NetMessage {
  // The envelope, under these keys of the payload. Message fields lie below 109, the player's root
  // models between.
  static constexpr int32_t CMD = 127;
  static constexpr int32_t TOKEN = 126;
  static constexpr int32_t ID = 125;
  static constexpr int32_t IS_REQUEST = 124;  // reserved
  static constexpr int32_t IS_DISCONNECT = 123;
  static constexpr int32_t STATUS = 122;
  static constexpr int32_t ERROR_TEXT = 121;

  // Raises wire::DecodeError when the envelope is not whole.
  explicit NetMessage(MsgDecode data);

  int64_t ResponseId = 0;
  int32_t MsgCmd = 0;
  int32_t Status = 0;  // 0 is success, all else the server's code
  bool IsDisconnected = false;
  std::string MsgError;
  MsgDecode MsgData;
};

// The base of every reply and push, and itself the reply that carries no fields of its own.
class MsgReceiveResponse {
 public:
  virtual ~MsgReceiveResponse() = default;

  void Init(std::shared_ptr<const NetMessage> netMsg);
  bool Success() const { return NetMsg && NetMsg->Status == 0; }

  std::shared_ptr<const NetMessage> NetMsg;

 protected:
  virtual void DecodeMsg(const MsgDecode& de) {}
};

class IMsgReceiveHandler {
 public:
  virtual ~IMsgReceiveHandler() = default;
  virtual std::shared_ptr<MsgReceiveResponse> HandleMsgReceive(
      std::shared_ptr<const NetMessage> netMessage) = 0;
};

// Makes a T of a message, has the player's models merged, then calls the requester back: a callback
// always sees the state that its answer brought. Either function may be empty.
template <class T>
class MessageHandler : public IMsgReceiveHandler {
 public:
  using Callback = std::function<void(const std::shared_ptr<T>&)>;

  MessageHandler() = default;
  MessageHandler(Callback on_sync_model, Callback on_handle_msg)
      : onSyncModel(std::move(on_sync_model)), onHandleMsg(std::move(on_handle_msg)) {}

  std::shared_ptr<MsgReceiveResponse> HandleMsgReceive(
      std::shared_ptr<const NetMessage> netMessage) override {
    auto response = std::make_shared<T>();
    response->Init(std::move(netMessage));
    if (onSyncModel) onSyncModel(response);
    if (onHandleMsg) onHandleMsg(response);
    return response;
  }

  Callback onSyncModel;
  Callback onHandleMsg;
};
