/*
 * Checks how models take over data that arrives as blobs of keyed fields. Made builds a blob,
 * Merge applies it through Sync, and the getters, the version and the tracked data are then
 * compared. Listening plays the tracker that Sync reports to, and an object must be given to
 * Listen before the merge whose changes are to be seen. The tests go from tables through maps and
 * arrays of objects to collections of plain numbers, and end with what a guild derives from its
 * fields.
 */
#include <gmock/gmock.h>

#include <map>

#include "models/activity.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "protocol/wire/field_writer.h"

using models::Guild;
using models::Hero;
using models::Heroes;
using models::Jackpot;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using wire::Bytes;
using wire::FieldWriter;

namespace {

// Keeps what a tracker keeps, for the objects that a test listens to.
class Listening : public ISyncedNetObjectTracker {
 public:
  // The object makes its own tracked data, so their type fits it. Listening to it again replaces
  // the data and forgets what was heard.
  void Listen(const SyncClientObject& object) { data_[&object] = object.CreateTrackedData(); }
  // Null means that nobody listens to this object. Otherwise the map keeps ownership of what the
  // pointer shows.
  SyncedNetObjectData* FindTrackedData(const SyncClientObject& object) override {
    const auto found = data_.find(&object);
    return found == data_.end() ? nullptr : found->second.get();
  }
  // An object that was never given to Listen makes at() throw, so a forgotten call fails the test
  // instead of reading as "not heard".
  bool Heard(const SyncClientObject& object) { return data_.at(&object)->IsSynced; }
  const SyncedKeys& Keys(const SyncClientObject& object) {
    // Only tables keep keys; for an object with other tracked data the cast to a reference throws
    // std::bad_cast.
    return dynamic_cast<SyncedNetTableData&>(*data_.at(&object)).Keys;
  }

 private:
  std::map<const SyncClientObject*, std::unique_ptr<SyncedNetObjectData>> data_;
};

void Merge(SyncClientObject& object, FieldWriter blob, ISyncedNetObjectTracker* tracker = nullptr) {
  // The bytes need a name here so that they live until Sync has returned.
  const Bytes bytes = blob.Take();
  object.Sync(wire::Value(bytes), tracker);
}

FieldWriter Made(const std::function<void(FieldWriter&)>& write) {
  FieldWriter blob;
  write(blob);
  return blob;
}

Bytes HeroBlob(int32_t level) {
  return Made([&](FieldWriter& hero) { hero.Int(Hero::KEY_LEVEL, level); }).Take();
}

// A std::map gives the heroes to the writer in rising order of their keys, whatever order a test
// lists them in.
FieldWriter HeroesBlob(std::map<int32_t, Bytes> heroes) {
  return Made([&](FieldWriter& blob) { blob.BlockMap(Heroes::KEY_HEROES, heroes); });
}

TEST(SyncTable, ChangesOnlyWhatWasSentAndTellsWhichKeys) {
  models::Game game;
  Listening tracker;
  tracker.Listen(game);
  Merge(game, Made([](FieldWriter& blob) {
          blob.Int(models::Game::KEY_GLORY, 7);
          // 1 << 40 does not fit into 32 bits, so a value cut on the way would show.
          blob.Long(models::Game::KEY_CASH, int64_t{1} << 40);
          blob.Text(models::Game::KEY_ACC_NAME, "Trần Hưng Đạo");
          blob.Longs(models::Game::KEY_RESOURCE, std::vector<int64_t>{1, -2, 3});
        }));
  Merge(game, Made([](FieldWriter& blob) {
          blob.Int(models::Game::KEY_GLORY, 8);
          blob.Int(models::Game::KEY_GLORY, 9);  // the later one counts
          blob.Boolean(models::Game::KEY_HAS_GOOGLE, true);
        }),
        &tracker);

  EXPECT_EQ(game.Glory(), 9);
  EXPECT_EQ(game.Cash(), int64_t{1} << 40);
  EXPECT_EQ(game.AccName(), "Trần Hưng Đạo");
  // Three numbers were sent, 1, -2 and 3. Food is the second of them, and Horse lies beyond the
  // last, so reading it throws.
  EXPECT_EQ(game.Resource().Food(), -2);
  EXPECT_THROW(game.Resource().Horse(), std::out_of_range);
  // The version grows by one for each merge, not for each field.
  EXPECT_EQ(game.Version(), 2);
  EXPECT_TRUE(tracker.Heard(game));
  // The second merge carries three fields but two keys, as the repeated one counts once. The first
  // merge had no tracker, so its keys are missing here.
  EXPECT_EQ(tracker.Keys(game).Count(), 2u);
  EXPECT_TRUE(tracker.Keys(game).Contains(models::Game::KEY_HAS_GOOGLE));
}

TEST(SyncTable, SkipsWhatDoesNotFitAFieldAndAppliesTheRest) {
  models::Game game;
  // The one field that fits comes last: Season being 3 proves that the misfits before it were
  // passed over without ending the merge.
  Merge(game, Made([](FieldWriter& blob) {
          blob.Int(30, 1);                          // no such key
          blob.Int(200, 1);                         // beyond all keys
          blob.Int(models::Game::KEY_CASH, 5);      // narrower than its field
          blob.Float(models::Game::KEY_TURN, 5);    // of another kind
          blob.Int(models::Game::KEY_VIP, 5);       // a number for an object
          blob.Text(models::Game::KEY_LEVEL, "x");  // an object for a number
          blob.Int(models::Game::KEY_SEASON, 3);
        }));
  EXPECT_EQ(game.Cash(), 0);
  EXPECT_EQ(game.Turn(), 0);
  EXPECT_EQ(game.Level(), 0);
  EXPECT_THAT(game.Vip(), IsEmpty());
  EXPECT_EQ(game.Season(), 3);
}

TEST(SyncTable, MalformedDataChangeNothing) {
  models::Game game;
  FieldWriter blob;
  blob.Int(models::Game::KEY_GLORY, 7);
  Bytes bytes = blob.Take();
  // The field for glory is whole and comes before the fault, and still it is not applied. The
  // bytes therefore have to be checked to their end before the first field changes the model.
  bytes.insert(bytes.end(), {5, 16});  // there is no type 16
  game.Sync(wire::Value(bytes), nullptr);
  EXPECT_EQ(game.Glory(), 0);
}

TEST(SyncTable, MissingDataAndFailingPartsAreErrorsThatNameTheModel) {
  models::Game game;
  try {
    game.Sync({}, nullptr);
    // Reached only if Sync did not throw; FAIL also leaves the test at once.
    FAIL();
  } catch (const SyncError& error) {
    EXPECT_THAT(error.what(), HasSubstr("[Game] - OnSync: data is NULL!!"));
  }
  try {
    // These bytes are well formed, so the fault shows up only while the fields are being applied,
    // when glory is already set.
    Merge(game, Made([](FieldWriter& blob) {
            blob.Int(models::Game::KEY_GLORY, 7);
            blob.Ints(models::Game::KEY_RESOURCE, std::vector<int32_t>{1});  // its numbers are long
          }));
    FAIL();
  } catch (const SyncError& error) {
    EXPECT_THAT(error.what(), HasSubstr("[Game] - SyncObjects KEY: 10"));
  }
  EXPECT_EQ(game.Glory(), 7);  // what came before the failure stays
}

TEST(SyncTable, ResetsAndCopiesWholeTrees) {
  Heroes heroes, copy;
  Merge(heroes, HeroesBlob({{7, HeroBlob(3)}}));
  copy.Copy(heroes);
  // The original changes after the copy was taken. The copy staying at level 3 shows that it holds
  // heroes of its own.
  Merge(heroes, HeroesBlob({{7, HeroBlob(4)}}));
  EXPECT_EQ(copy.Heroes_()[7].Level(), 3);
  EXPECT_EQ(heroes.Heroes_()[7].Level(), 4);

  heroes.Reset();
  EXPECT_EQ(heroes.Version(), 0);
  EXPECT_THAT(heroes.Heroes_(), IsEmpty());
}

TEST(SyncMapObject, AddsChangesAndRemovesByKeyInTheOrderOfArrival) {
  Heroes heroes;
  Listening tracker;
  Merge(heroes, HeroesBlob({{1, HeroBlob(1)}, {2, HeroBlob(2)}}));
  // These handles share ownership, so the hero and its weapon outlive their removal from the map
  // below.
  const Shared<const Hero> first(heroes.Heroes_()[1]);
  const Shared<const models::Equip> weapon(heroes.Heroes_()[1].Weapon());
  // Tracked data are found by address. Hero 2 can be heard after the merge only because it is
  // changed in place and not replaced by a new object.
  tracker.Listen(heroes.Heroes_()[2]);

  // An empty block under a key removes that entry: 1 goes, 2 rises to level 5 and 9 is added,
  // which leaves the keys 2 and 9.
  Merge(heroes, HeroesBlob({{1, {}}, {2, HeroBlob(5)}, {9, HeroBlob(9)}}), &tracker);

  EXPECT_THAT(heroes.Heroes_().Keys(), ElementsAre(2, 9));
  EXPECT_EQ(heroes.Heroes_()[2].Level(), 5);
  EXPECT_TRUE(tracker.Heard(heroes.Heroes_()[2]));
  EXPECT_EQ(first->Level(), 1);  // whoever keeps a removed hero may go on showing it
  EXPECT_THAT(*weapon, IsEmpty());
  EXPECT_EQ(heroes.Heroes_().Find(1), nullptr);
}

TEST(SyncMapObject, TypedViewsReceiveTheServersData) {
  models::Activity activity;
  auto vip = Shared<models::Vip>::Make();
  // A view added before the data arrive is filled by them: of {6, 50} under key 4, Vip shows 50 as
  // its Exp. Key 5 has no such view and becomes a plain list of numbers.
  activity.Events().Add(4, vip);
  // A key that is taken is refused, even for the same object.
  EXPECT_THROW(activity.Events().Add(4, vip), std::invalid_argument);
  Merge(activity, Made([](FieldWriter& blob) {
          blob.IntArrayMap(models::Activity::KEY_EVENTS,
                           std::map<int32_t, std::vector<int32_t>>{{4, {6, 50}}, {5, {1}}});
        }));
  EXPECT_EQ(vip->Exp(), 50);
  EXPECT_THAT(activity.Events()[5], ElementsAre(1));
}

TEST(SyncArrayObject, ElementsBecomeExactlyWhatWasSent) {
  const auto rewards = [](std::vector<Bytes> gifts) {
    return Made([&](FieldWriter& blob) { blob.BlockArray(Jackpot::KEY_REWARDS, gifts); });
  };
  const auto gift = [](const char* title) {
    return Made([&](FieldWriter& blob) { blob.Text(models::Gift::KEY_TITLE, title); }).Take();
  };
  Jackpot jackpot;
  Merge(jackpot, rewards({gift("a"), gift("b"), gift("c")}));
  const models::Gift* first = &jackpot.Rewards()[0];

  // In an array an empty block is an element with its first values, not a removal as in a map.
  // Three elements become two, and the first keeps its address but loses its title.
  Merge(jackpot, rewards({{}, gift("d")}));  // first values may travel as nothing

  ASSERT_EQ(jackpot.Rewards().Length(), 2u);
  EXPECT_EQ(&jackpot.Rewards()[0], first);
  EXPECT_EQ(jackpot.Rewards()[0].Title(), "");
  // Two plain merges would have made this 2, so the element started anew before the second one.
  EXPECT_EQ(jackpot.Rewards()[0].Version(), 1);
  EXPECT_EQ(jackpot.Rewards()[1].Title(), "d");
}

TEST(SyncArrayPrimitive, EndsSilentlyForItsOwnListeners) {
  models::Communication social;
  Listening tracker;
  tracker.Listen(social);
  tracker.Listen(social.JoinGuildRequests());
  const auto send = [&](std::vector<int32_t> guilds) {
    Merge(social, Made([&](FieldWriter& blob) {
            blob.Ints(models::Communication::KEY_JOIN_GUILD_REQUESTS, guilds);
          }),
          &tracker);
  };
  // An empty array does not mark the array as synced, though the table that holds it is marked.
  send({});
  EXPECT_FALSE(tracker.Heard(social.JoinGuildRequests()));
  EXPECT_TRUE(tracker.Heard(social));
  send({1, -2});
  EXPECT_TRUE(tracker.Heard(social.JoinGuildRequests()));
  EXPECT_THAT(social.JoinGuildRequests(), ElementsAre(1, -2));
}

TEST(SyncIntMaps, NeverLoseAKey) {
  models::Price price;
  const auto send = [&](std::map<int32_t, int32_t> prices) {
    Merge(price, Made([&](FieldWriter& blob) { blob.IntMap(models::Price::KEY_PRICES, prices); }));
  };
  // Maps of numbers only add and overwrite: 1 goes from 10 to 11, 2 joins it, and the empty map at
  // the end removes nothing.
  send({{1, 10}});
  send({{2, 20}, {1, 11}});
  send({});
  EXPECT_EQ(price.Prices()[1], 11);
  EXPECT_EQ(price.Prices()[2], 20);
  EXPECT_EQ(price.Prices().ValueOr(3, 0), 0);
  EXPECT_THROW(price.Prices()[3], std::out_of_range);

  SyncMapArrayPrimitive pairs;
  const auto pair_up = [&](std::vector<int32_t> values) {
    // The numbers are written as a field under key 0 and read back, because Sync wants the bare
    // value of such a field.
    const Bytes bytes = Made([&](FieldWriter& blob) { blob.Ints(0, values); }).Take();
    wire::Field field;
    // ASSERT_TRUE returns from this lambda only, and compiles here because the lambda returns
    // nothing.
    ASSERT_TRUE(wire::FieldReader(bytes).Next(field));
    pairs.Sync(field.value, nullptr);
  };
  pair_up({7, 70, 8, 80});
  // The numbers are pairs of key and value. 7 and 71 are applied before the lone 9 fails, so the
  // new value stays and 8 keeps its old one.
  EXPECT_THROW(pair_up({7, 71, 9}), SyncError);
  EXPECT_EQ(pairs[7], 71);
  EXPECT_EQ(pairs[8], 80);
}

TEST(Guild, KnowsTheFunctionOfItsMembers) {
  Guild guild;
  Merge(guild, Made([](FieldWriter& blob) {
          blob.Text(Guild::KEY_PRESIDENT, "p");
          // The president is also among the vice presidents, and the higher function must win: 3,
          // not 2.
          blob.TextArray(Guild::KEY_VICE_PRESIDENTS, std::vector<std::string>{"p", "v"});
          blob.IntMap(Guild::KEY_RESEARCH_LEVEL, std::map<int32_t, int32_t>{{1, 7}, {5, 3}});
        }));
  EXPECT_EQ(guild.GetFuncOfMember("p"), 3);
  EXPECT_EQ(guild.GetFuncOfMember("v"), 2);
  // "m" is named nowhere in the data, and the answer is still 1 and not an error.
  EXPECT_EQ(guild.GetFuncOfMember("m"), 1);
  // The guild's level is its research level under key 1.
  EXPECT_EQ(guild.Level(), 7);
  EXPECT_EQ(guild.GetMember("m"), nullptr);
}

}  // namespace
