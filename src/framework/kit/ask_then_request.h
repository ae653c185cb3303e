#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/ui_controller.h"

// Asks the player, with the price if there is one, then asks the server; closes what shall close
// when it agrees. A refusal leaves everything as it was. While an answer is awaited, further taps
// do nothing.
//
//   AskThenRequest({.title = ..., .message = ..., .cost = 50, .actionId = 23,
//                   .request = [](auto answered) { requests::Expand(answered); },
//                   .closes = this});
struct Question {
  std::string title, message;  // without a message it is not asked
  int64_t cost = 0;            // with it, the price is shown
  int32_t resource = 5;        // that it is paid in; 5 is cash
  int32_t actionId = 0;        // of cash: lets the player choose not to be asked again
  std::string yes;             // on the button; none: as the template has it
  std::function<void(std::function<void(bool success)> answered)> request;
  Ref<UIController> closes;     // on success
  std::function<void()> after;  // on success, then
};
void AskThenRequest(Question question);
bool IsAsking();  // between a tap and its answer
