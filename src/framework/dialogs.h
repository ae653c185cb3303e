#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "data/rules/resources.h"
#include "framework/ui_controller.h"
#include "models/forward/mail.h"
#include "platform/text/layout.h"
#include "protocol/sync/sync_object.h"

// Messages and questions, for every part of the client. Nobody needs to close them.

void ShowMessage(const std::string& title, const std::string& message,
                 std::function<void()> closed = nullptr);
void ShowMessage(const std::string& title, const std::string& message, text::Side side,
                 float width);
// A longer text to read.
void ShowInfo(const std::string& title, const std::string& message,
              text::Side side = text::Side::Middle, float width = 610);
// A message that closes by itself at `stopAt`, in the server's time.
void ShowMessageTimer(const std::string& title, const std::string& message, int64_t stopAt);
// A message in letters of any script. The back key doesn't close it.
void ShowSystemFontMessage(const std::string& title, const std::string& message,
                           std::function<void()> closed = nullptr);

// What a feature gives beside a gift: so many cells with its own picture.
struct RewardMark {
  std::string picture, name;
  int count = 0;
};

// Shows what the player was given, after all that came before it. Without a title it has the usual
// one. He may skip the show, unless the caller says whether it plays.
void ShowRewards(const Shared<const models::Gift>& gift, const std::string& title = {},
                 std::optional<bool> plays = {}, const RewardMark& besides = {});

// What the player is asked. An empty word on a button: as the template has it.
struct Question {
  std::string title, message;  // without a message, he isn't asked
  std::string yes, no;
  bool grave = false;   // a red button
  bool leaves = false;  // a way out that nobody is led to: no button is red
  bool has_no = true;   // else a cross in the corner is the way out
  text::Side side = text::Side::Middle;
  std::optional<int64_t> cost;           // its price: who has less can't agree
  int32_t resource = ::resource::kCash;  // what `cost` is paid in
  int32_t actionId = 0;                  // lets the player choose not to be asked again for cash
  std::string other;                     // the word of a second answer
  std::function<void()> otherwise;       // what the second answer does
  std::function<void()> closed;          // runs whatever the answer was
  const Watched* asker = nullptr;        // the question closes when he goes

  // For AskThenRequest.
  std::function<void(std::function<void(bool success)> answered)> request;
  Ref<UIController> closes;     // closes when the server agrees
  std::function<void()> after;  // runs after that
};

// Asks; when the player agrees, the question closes and `agreed` runs.
//
//   Ask({.title = ..., .message = ..., .yes = texts::Expel()}, WhileAlive(this, [this] { ... }));
void Ask(Question question, std::function<void()> agreed);
// A question in letters of any script. The back key doesn't close it.
void ShowSystemFontMessageAction(const Question& question, std::function<void()> agreed);

// What a dialog has named beside the button that was tapped is agreed to while this lives: nobody
// is asked for the same cash twice.
class NamedPrice {
 public:
  explicit NamedPrice(int64_t price);
  ~NamedPrice();
  NamedPrice(const NamedPrice&) = delete;
};

// Asks, then asks the server; closes the question and `closes` when that agrees. A refusal leaves
// everything as it was. While an answer is awaited, further taps do nothing.
//
//   AskThenRequest({.title = ..., .message = ..., .cost = 50, .actionId = 23,
//                   .request = [](auto answered) { NET_OpenUpgradeSlot(50, answered); },
//                   .closes = this});
void AskThenRequest(Question question);
bool IsAsking();  // whether the server still owes an answer

// Too little cash, or too few red envelopes: leads to where one gets more.
void ShowBuyMoreCurrency(bool isCash = true);
