#pragma once

#include <functional>
#include <memory>

class UIController;

// A request may go with its connection: its callback never runs, and yet the server may have done
// what was asked. Whoever pressed again would pay twice. So what success would have closed closes
// then, too, once the player's state has come anew; not places, nor what HoldsWork.
namespace lost_answers {

// For the callback to hold, as those of CloseOnSuccess and AskThenRequest do. As long as it lives,
// no ModelWatch redraws the dialog: what the answer brings is the callback's to show. Without a
// dialog the loss only counts.
std::shared_ptr<const void> Await(UIController* dialog = nullptr);

// For who sends requests: `let_go` drops a callback that was never called.
void Lose(const std::function<void()>& let_go);
// What was lost since the last CloseAll: anything, or the answer to a dialog that EndsLogin.
bool Any();
bool MayEndLogin();
void CloseAll();

}  // namespace lost_answers
