/*
 * Writes rows with the columns that Describe() gives, reads them back with ReadFile and looks at
 * the static mapInfo of the row's type. That map is shared by the tests of the process, so a test
 * that adds rows by hand clears it first, while the others count on ReadFile to replace what was
 * there.
 */
#include "data/tables/table_file.h"

#include <gmock/gmock.h>

#include "tables/quests.h"
#include "tables/rules.h"

namespace tables {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The span borrows the memory of the text. A temporary such as a substr lives until the end of the
// full expression, and so as long as the ReadFile call it is passed to.
std::span<const uint8_t> Bytes(const std::string& text) {
  return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

std::vector<int32_t> Ids(const auto& rows) {
  std::vector<int32_t> ids;
  for (const auto& row : rows) ids.push_back(row.id);
  return ids;
}

TEST(TableFile, KeepsEveryColumnAndTheOrderOfTheFile) {
  Writer file;
  const QuestInfo quest{
      .id = 9, .Line = 2, .Params = {5, -1}, .Reward = {{1, 4, 500}, {}, {2, 7, 1}}, .Name = 31};
  file.Row(QuestInfo::Describe(), &quest);
  const QuestInfo other{.id = 3, .Line = 1};
  file.Row(QuestInfo::Describe(), &other);

  ASSERT_TRUE(ReadFile(QuestInfo::Describe(), Bytes(file.Bytes())));

  EXPECT_THAT(Ids(QuestInfo::mapInfo), ElementsAre(9, 3));
  const QuestInfo& read = QuestInfo::mapInfo[9];
  EXPECT_THAT(read.Params, ElementsAre(5, -1));
  EXPECT_THAT(read.Reward, ElementsAre(ElementsAre(1, 4, 500), IsEmpty(), ElementsAre(2, 7, 1)));
  EXPECT_EQ(read.Name, 31);
  EXPECT_THAT(QuestInfo::mapInfo[3].Reward, IsEmpty());
}

TEST(TableFile, RepeatedIdTakesTheFirstPlaceAndTheOldRowLivesOn) {
  VipInfo::mapInfo.Clear();
  for (int id = 1; id <= 100; ++id) VipInfo::mapInfo.Add({.id = id, .Name = "old", .Exp = id});
  // Taken before row 1 is replaced and read after it, so the map must keep a replaced row alive at
  // its address.
  const VipInfo& kept = VipInfo::mapInfo[1];

  VipInfo::mapInfo.Add({.id = 1, .Name = "new", .Exp = 7});

  EXPECT_EQ(Ids(VipInfo::mapInfo).front(), 1);
  EXPECT_EQ(VipInfo::mapInfo.size(), 100u);
  EXPECT_EQ(VipInfo::mapInfo[1].Name, "new");
  EXPECT_EQ(kept.Name, "old");
  EXPECT_EQ(VipInfo::mapInfo.Find(101), nullptr);
  EXPECT_THROW(VipInfo::mapInfo[101], std::out_of_range);
}

TEST(TableFile, ForWhatIsUnknownStandsARowThatSaysSo) {
  QuestInfo::mapInfo.Clear();
  QuestInfo::mapInfo.Add({.id = 7, .Line = 2, .Name = 31});
  EXPECT_EQ(QuestInfo::mapInfo.OrUnknown(7).Name, 31);
  const QuestInfo& unknown = QuestInfo::mapInfo.OrUnknown(99999);
  EXPECT_EQ(unknown.id, 0);
  EXPECT_EQ(unknown.Line, 0);
  EXPECT_EQ(unknown.Name, kUnknownText);
  EXPECT_EQ(unknown.Params.ValueOr(0, -1), -1);
}

TEST(TableFile, CutFileKeepsTheRowsBeforeTheCut) {
  Writer file;
  const VipInfo first{.id = 1, .Name = "một", .Exp = 10}, second{.id = 2, .Name = "hai", .Exp = 20};
  file.Row(VipInfo::Describe(), &first);
  const size_t whole = file.Bytes().size();
  file.Row(VipInfo::Describe(), &second);

  // Starts one byte into the second row: a cut at exactly whole would leave a complete file of one
  // row.
  for (size_t size = whole + 1; size < file.Bytes().size(); ++size) {
    EXPECT_FALSE(ReadFile(VipInfo::Describe(), Bytes(file.Bytes().substr(0, size))));
    EXPECT_THAT(Ids(VipInfo::mapInfo), ElementsAre(1));
  }
  // An empty file is a valid table without rows, and clears the row that the cuts left.
  EXPECT_TRUE(ReadFile(VipInfo::Describe(), {}));
  EXPECT_TRUE(VipInfo::mapInfo.empty());
}

}  // namespace
}  // namespace tables
