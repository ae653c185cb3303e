/*
 * Counts the answers each dialog waits for and notes whose were lost. The token from Await lives
 * in the callback; if it dies while Lose runs, its dialog joins `closing`, until CloseAll empties
 * that.
 */
#include "framework/lost_answers.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "framework/ui_controller.h"

namespace lost_answers {
namespace {

bool is_losing = false;
std::vector<Ref<UIController>> closing;

struct Awaited {
  explicit Awaited(UIController* asker) : dialog(asker) {
    if (dialog) ++dialog->AwaitedAnswers;
  }
  ~Awaited() {
    if (dialog) --dialog->AwaitedAnswers;
    // Also without a dialog: the empty entry makes Any true.
    if (is_losing) closing.push_back(dialog);
  }
  Ref<UIController> dialog;
};

}  // namespace

std::shared_ptr<const void> Await(UIController* dialog) {
  // Copies of a callback share one token, so a request counts once.
  return std::make_shared<const Awaited>(dialog);
}

void Lose(const std::function<void()>& let_go) {
  is_losing = true;
  let_go();
  is_losing = false;
}

bool Any() {
  return !closing.empty();
}

bool MayEndLogin() {
  return std::ranges::any_of(
      closing, [](const Ref<UIController>& dialog) { return dialog && dialog->EndsLogin(); });
}

void CloseAll() {
  for (const Ref<UIController>& dialog : std::exchange(closing, {})) {
    if (dialog && !dialog->IsPlace() && !dialog->HoldsWork()) dialog->Close();
  }
}

}  // namespace lost_answers
