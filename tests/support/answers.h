#pragma once

#include <deque>

#include "data/player/player_model.h"
#include "data/tables.h"
#include "data/texts.h"
#include "models/player.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "protocol/wire/field_writer.h"
#include "realm/type.h"
#include "session/requests/request_sender.h"

// What tests of the features' screens need: the game's content, a player's state, and a server that
// answers when the test says so.

inline void LoadContent() {
  files::SetFolders({CONTENT_FOLDER});
  World loading;
  struct Loader : Component {};
  auto& loader = Object::Create("loader", loading.Root()).Add<Loader>();
  const TaskHandle tables = loader.StartTask(GameAssets::ReadAllExcels());
  const TaskHandle texts = loader.StartTask(GameAssets::ReadAllTexts());
  while (tables.IsRunning() || texts.IsRunning()) loading.Frame(0.01f);
}

// An answer as it arrives: the fields that every message has, and its own `fields`.
inline std::shared_ptr<const NetMessage> Envelope(int32_t status, wire::FieldWriter fields = {}) {
  fields.Int(NetMessage::STATUS, status);
  fields.Long(NetMessage::ID, 1);
  fields.Int(NetMessage::CMD, 1);
  fields.Boolean(NetMessage::IS_DISCONNECT, false);
  fields.Text(NetMessage::ERROR_TEXT, "");
  MsgDecode payload;
  payload.Decode(fields.Take());
  return std::make_shared<NetMessage>(std::move(payload));
}

// A server: it keeps each request until the test answers it.
class Courier : public RequestSender {
 public:
  struct Asked {
    int32_t command;
    Response reply;
    std::function<void(const Response&)> cb;
  };
  std::deque<Asked> asked;

  // Each answers the oldest request.
  template <class T>
  void Answer(const T& answer) {
    wire::FieldWriter fields;
    realm::Write(fields, answer);
    Close(0, std::move(fields));
  }
  void Agree() { Close(0); }
  void Refuse() { Close(1); }

  Courier() { Set(this); }
  ~Courier() override { Set(nullptr); }
  void SendRequest(Request request, Response (*make)(), std::function<void(const Response&)> cb,
                   Options) override {
    asked.push_back({request.Cmd, make(), std::move(cb)});
  }
  bool CheckCash(int32_t cash) override { return Player().Game().Cash() >= cash; }
  void ConfirmCash(int32_t, int32_t, int32_t, std::function<void()> confirmed) override {
    confirmed();
  }
  void ShowCheckUsingCash(int32_t, bool, int32_t, std::function<void()> cb) override { cb(); }
  bool IsForDevelopers() override { return false; }

 private:
  void Close(int32_t status, wire::FieldWriter fields = {}) {
    Asked first = std::move(asked.front());
    asked.pop_front();
    first.reply->Init(Envelope(status, std::move(fields)));
    first.cb(first.reply);
  }
};

// Brings `model` what changed from `before` to `now`, as a message would.
template <class Model, class State>
void Fill(Model& model, const State& before, const State& now) {
  const wire::Bytes blob = model.Version() == 0 ? realm::Blob(now) : realm::Blob(before, now);
  if (blob.empty()) return;
  model.Sync(wire::Value(blob), &PlayerModel::Instance());
  PlayerModel::Instance().PublishTrackedData();
}
