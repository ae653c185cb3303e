/*
 * Tells whether unread news exists by comparing two numbers: the highest id in NewsData and the
 * last one read, kept in PlayerSettings. LoadReadNews sets both alike, so nothing counts as new
 * until UpdateLatestNewsId finds a different highest id.
 */
#include "data/announcements.h"

#include <charconv>

#include "data/player_settings.h"

namespace announcements {
namespace {

int latest_news = 0;
int read_news = 0;

}  // namespace

std::map<std::string, json::Value> NewsData;

void LoadReadNews() {
  latest_news = read_news = PlayerSettings::LastReadNews;
}

void UpdateLatestNewsId() {
  int latest = 0;
  for (const auto& [id, item] : NewsData) {
    int number = 0;
    const auto [end, error] = std::from_chars(id.data(), id.data() + id.size(), number);
    // from_chars stops at the first non-digit, so "12a" gives 12 without an error; comparing the
    // end refuses it.
    if (error != std::errc() || end != id.data() + id.size()) {
      throw std::invalid_argument(fmt::format("\"{}\" is no number of a news item", id));
    }
    latest = std::max(latest, number);
  }
  if (!NewsData.empty()) latest_news = latest;
}

bool IsNotifyNews() {
  return latest_news != read_news;
}

void ReadNews() {
  if (read_news == latest_news) return;
  read_news = latest_news;
  PlayerSettings::LastReadNews = read_news;
}

}  // namespace announcements
