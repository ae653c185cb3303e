/*
 * Spreads a map of posts over the fixed argument list of a single staff request.
 */
#include "session/requests/city.h"

#include <array>
#include <utility>

#include "messages/city.h"

void NET_EditStaffBuildings(const std::map<int32_t, std::vector<int32_t>>& staffs,
                            OnSuccess onResponse) {
  constexpr size_t kPosts = 18;
  std::array<std::span<const int32_t>, kPosts> by_post;
  // Post 1 lands in slot 0 and post 18 in slot 17; `at` throws for anything outside. The spans
  // only borrow the map's vectors.
  for (const auto& [post, heroes] : staffs) by_post.at(static_cast<size_t>(post - 1)) = heroes;
  Ask(std::apply(EditBuildingStaffRequest::Create, by_post), std::move(onResponse));
}
