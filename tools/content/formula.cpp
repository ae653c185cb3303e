/*
 * Evaluates arithmetic formulas by recursive descent, reading and computing in one pass without
 * building a tree. Run enters at the loosest level, Comparison, which calls Sum, Product, Power
 * and Atom in turn; brackets and function arguments lead from Atom back to Comparison. They share
 * one remaining text and eat it from the front, so the order of calls is the order of reading.
 * FillBrackets runs a fresh evaluation for each bracket of a text.
 */
#include "formula.h"

#include <fmt/format.h>

#include <cmath>
#include <stdexcept>
#include <vector>

namespace content {

namespace {

using Lookup = std::function<std::optional<double>(std::string_view)>;

bool IsNameChar(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

class Parser {
 public:
  Parser(std::string_view text, const Lookup& lookup)
      : whole_(text), rest_(text), lookup_(lookup) {}

  double Run() {
    const double result = Comparison();
    Skip();
    if (!rest_.empty()) Fail(fmt::format("\"{}\" was not expected", rest_));
    // Infinity and NaN may arise on the way and count only if they reach the result: 1 / 0 fails
    // here, while if(0, 1 / 0, 5) gives 5.
    if (!std::isfinite(result)) Fail("there is no finite result");
    return result;
  }

 private:
  [[noreturn]] void Fail(std::string_view what) const {
    throw std::runtime_error(fmt::format("formula \"{}\": {}", whole_, what));
  }

  void Skip() {
    while (!rest_.empty() && rest_.front() == ' ') rest_.remove_prefix(1);
  }
  // Eats the sign only if it comes next, so callers can try one sign after another. Blanks before
  // it are gone either way.
  bool Take(std::string_view sign) {
    Skip();
    if (!rest_.starts_with(sign)) return false;
    rest_.remove_prefix(sign.size());
    return true;
  }

  double Comparison() {
    const double left = Sum();
    // Two-character signs are tried first: "<" would also match the start of "<=" and leave a "="
    // that no operand begins with. Comparisons don't chain; in 1 < 2 < 3, Run rejects the second
    // sign.
    if (Take("<=")) return left <= Sum();
    if (Take(">=")) return left >= Sum();
    if (Take("==")) return left == Sum();
    if (Take("!=")) return left != Sum();
    if (Take("<")) return left < Sum();
    if (Take(">")) return left > Sum();
    return left;
  }
  double Sum() {
    double left = Product();
    while (true) {
      if (Take("+")) {
        left += Product();
      } else if (Take("-")) {
        left -= Product();
      } else {
        return left;
      }
    }
  }
  double Product() {
    double left = Power();
    while (true) {
      if (Take("*")) {
        left *= Power();
      } else if (Take("/")) {
        left /= Power();
      } else if (Take("%")) {
        left = std::fmod(left, Power());
      } else {
        return left;
      }
    }
  }
  double Power() {
    const double base = Atom();
    // The exponent is read by Power itself, so powers group from the right: 2 ^ 3 ^ 2 is 2 ^ 9 =
    // 512.
    return Take("^") ? std::pow(base, Power()) : base;
  }
  double Atom() {
    // The minus takes in a whole power: -2 ^ 2 is -4. As exponents pass here too, 2 ^ -1 works.
    if (Take("-")) return -Power();
    if (Take("(")) {
      const double inner = Comparison();
      if (!Take(")")) Fail("a closing ) is missing");
      return inner;
    }
    Skip();
    size_t length = 0;
    while (length < rest_.size() && (IsNameChar(rest_[length]) || rest_[length] == '.')) ++length;
    const std::string word(rest_.substr(0, length));
    if (word.empty()) Fail(rest_.empty() ? "it ends too early" : "a number or name was expected");
    rest_.remove_prefix(length);
    if (word[0] >= '0' && word[0] <= '9') {
      size_t read = 0;
      const double number = std::stod(word, &read);
      if (read != word.size()) Fail(fmt::format("\"{}\" is no number", word));
      return number;
    }
    if (Take("(")) return Call(word);
    if (const auto value = lookup_(word)) return *value;
    Fail(fmt::format("nothing is named {}", word));
  }
  double Call(const std::string& name) {
    std::vector<double> with;
    do {
      with.push_back(Comparison());
    } while (Take(","));
    if (!Take(")")) Fail("a closing ) is missing");
    const auto takes = [&](size_t from, size_t to) {
      if (with.size() < from || with.size() > to) {
        Fail(fmt::format("{} does not take {} values", name, with.size()));
      }
    };
    // Arguments were all computed before the name is looked at, so an unknown name fails even in
    // the branch that isn't chosen. The comma makes the count be checked before with is indexed.
    if (name == "if") return takes(3, 3), with[0] != 0 ? with[1] : with[2];
    if (name == "min") return takes(2, 2), std::min(with[0], with[1]);
    if (name == "max") return takes(2, 2), std::max(with[0], with[1]);
    if (name == "floor") return takes(1, 1), std::floor(with[0]);
    if (name == "ceil") return takes(1, 1), std::ceil(with[0]);
    if (name == "abs") return takes(1, 1), std::abs(with[0]);
    if (name == "round") {
      takes(1, 2);
      const double step = with.size() > 1 ? with[1] : 1;
      return std::round(with[0] / step) * step;
    }
    if (name == "nice") {
      takes(1, 1);
      if (std::abs(with[0]) < 100) return std::round(with[0]);
      // For 1234 the logarithm's floor is 3, so the step is 10 ^ 2 and the result 1200.
      const double step = std::pow(10, std::floor(std::log10(std::abs(with[0]))) - 1);
      return std::round(with[0] / step) * step;
    }
    Fail(fmt::format("there is no function {}", name));
  }

  std::string_view whole_;
  std::string_view rest_;
  const Lookup& lookup_;
};

}  // namespace

double Evaluate(std::string_view formula, const Lookup& value) {
  return Parser(formula, value).Run();
}

std::string FillBrackets(std::string_view text, const Lookup& value) {
  std::string filled;
  while (true) {
    const size_t open = text.find('[');
    // The search for the end starts at the opening bracket, so an earlier ] stays plain text.
    // Without a complete pair the rest is kept as it is.
    const size_t close = text.find(']', open);
    if (open == std::string_view::npos || close == std::string_view::npos) break;
    filled += text.substr(0, open);
    filled += fmt::format("{}", Evaluate(text.substr(open + 1, close - open - 1), value));
    text.remove_prefix(close + 1);
  }
  return filled.append(text);
}

}  // namespace content
