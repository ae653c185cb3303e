#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "framework/table_view.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "protocol/sync/sync_object.h"

// The rankings of a screen. One that was fetched before is there at once, while a newer one is
// asked for; an answer without lines leaves it as it is.
//
//   rankings_.Bind(*m_tableView);
//   rankings_.Add(10, *guildTemplate, [](GuildRow& row, const models::TopRecord& guild, auto place)
//   {
//     row.ShowTop(place.rank - 1, guild);
//   });
//   rankings_.fetch = [room](int32_t ranking, int32_t version, auto arrived) {
//     NET_COLOA_PullTop(room, ranking, version, [arrived](const auto& reply) {
//       if (reply->Success()) arrived(LinesOf(reply->TopArray), reply->DataVersion);
//     });
//   };
//   rankings_.Show(10);
//
// Record is a whole type where a RankingList is a member. A row with `cells` holds several lines
// beside each other: the writer then gets a cell.
template <class Record>
class RankingList : public ITableViewDataSource {
 public:
  using Lines = std::vector<Shared<const Record>>;
  using Arrived = std::function<void(Lines lines, int32_t version)>;
  using Fetch = std::function<void(int32_t ranking, int32_t version, Arrived arrived)>;
  struct Place {
    int rank = 0;  // from 1
    bool own = false;
  };
  struct Held {
    Lines lines;
    int32_t version = 0;
  };
  using Cache = std::map<int32_t, Held>;

  Fetch fetch;                             // none: shows only what Keep has got
  std::function<bool(const Record&)> own;  // which line is the player's
  std::function<bool(const Record& a, const Record& b)> order;  // of all lines; none: as received
  bool once = false;                                            // a ranking is fetched only once
  std::shared_ptr<Cache> cache = std::make_shared<Cache>();     // one of the caller's outlives this

  void Bind(TableView& list, Object* empty = nullptr) {
    list_ = &list;
    empty_ = empty;
  }

  template <class Row, class Write>
  void Add(int32_t ranking, Row& sample, Write write) {
    Kind kind{.sample = &sample};
    if constexpr (requires { sample.cells; }) {
      kind.columns = sample.cells.Count();
      kind.fill = [this, write](TableViewCell& cell, int row) {
        auto& cells = static_cast<Row&>(cell).cells;
        for (int i = 0; i < cells.Count(); ++i) {
          const int line = row * cells.Count() + i;
          cells[i]->SetShown(line < Count());
          if (line < Count()) write(*cells[i], *Shown()[static_cast<size_t>(line)], PlaceOf(line));
        }
      };
    } else {
      kind.fill = [this, write](TableViewCell& cell, int row) {
        write(static_cast<Row&>(cell), *Shown()[static_cast<size_t>(row)], PlaceOf(row));
      };
    }
    kinds_[ranking] = std::move(kind);
  }

  // Takes a ranking that somebody has fetched already.
  void Keep(int32_t ranking, Lines lines, int32_t version = 0) {
    if (order) {
      std::ranges::sort(lines, [this](const auto& a, const auto& b) { return order(*a, *b); });
    }
    (*cache)[ranking] = {std::move(lines), version};
  }

  // `known`: this ranking has only just been fetched.
  void Show(int32_t ranking, bool known = false) {
    current_ = ranking;
    Reload();
    if (!fetch || known || (once && cache->contains(ranking))) return;
    const auto held = cache->find(ranking);
    fetch(ranking, held == cache->end() ? 0 : held->second.version,
          WhileAlive(list_.Get(), [this, ranking](Lines lines, int32_t version) {
            if (lines.empty()) return;
            Keep(ranking, std::move(lines), version);
            if (ranking == current_) Reload();
          }));
  }

  int32_t Current() const { return current_; }
  int Count() const { return static_cast<int>(Shown().size()); }
  int OwnRank() const {  // 0: not among them
    for (int line = 0; line < Count(); ++line) {
      if (PlaceOf(line).own) return line + 1;
    }
    return 0;
  }

  int GetNumberOfRowsForTableView(TableView&) override {
    const int columns = kinds_.at(current_).columns;
    return (Count() + columns - 1) / columns;
  }
  float GetHeightForRowInTableView(TableView&, int) override {
    return kinds_.at(current_).sample->GetObject().Place().Height();
  }
  TableViewCell* GetCellForRowInTableView(TableView& list, int row) override {
    const Kind& kind = kinds_.at(current_);
    TableViewCell* cell = list.GetReusableCell(*kind.sample);
    kind.fill(*cell, row);
    return cell;
  }

 private:
  struct Kind {
    Ref<TableViewCell> sample;
    int columns = 1;
    std::function<void(TableViewCell&, int row)> fill;
  };

  const Lines& Shown() const {
    static const Lines kNone;
    const auto held = cache->find(current_);
    return held == cache->end() ? kNone : held->second.lines;
  }
  Place PlaceOf(int line) const {
    return {line + 1, own && own(*Shown()[static_cast<size_t>(line)])};
  }
  void Reload() {
    if (empty_) empty_->SetActive(Count() == 0);
    list_->SetDataSource(this);
    list_->ReloadData();
  }

  std::map<int32_t, Kind> kinds_;
  int32_t current_ = 0;
  Ref<TableView> list_;
  Ref<Object> empty_;
};

// The lines of a list that the server has sent. They stay when the list changes.
template <class List>
auto LinesOf(const List& list) {
  std::vector<Shared<const std::remove_cvref_t<decltype(*list.begin())>>> lines;
  for (const auto& line : list) lines.emplace_back(line);
  return lines;
}
