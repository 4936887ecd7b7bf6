#include "config/CSVReader.h"

#include "config/Market.h"
#include "config/Sheets.h"
#include "engine/files/Ciphers.h"
#include "engine/files/text/Csv.h"

namespace {

using Market::Fruit;
using TamberUtils::CSVReader;

class CSVReaderTest : public SheetsTest {
 protected:
  TamberUtils::Rows<Fruit> Parse(const std::string& text) {
    return CSVReader::ParseCSVFileWithContent<Fruit>(text, 4, "Config/Fruit");
  }
};

TEST_F(CSVReaderTest, FieldsAreFilledFromColumnsOfSameName) {
  auto rows = Parse(
      "Seeds,Name,Motto,Count,Code,Weight,Ripe,Skin,Friends,Prices,Days,Name,taste\n"
      "for,people,,,,,,,,,,,\n"
      "\"1,,x\",\" Fig \",\"one\\nday, or\nanother\",-3,12345678901234567890,0.5,TRUE,red,\"Plum,Pear\",\"1.5,2\","
      "\"true,false\",Apple,sweet\n");
  ASSERT_EQ(rows.size(), 1u);
  const Fruit& fig = *rows[0];
  EXPECT_EQ(fig.Name, " Fig ") << "the second of two columns with this name was read";
  EXPECT_EQ(fig.Motto, "one\nday, or\nanother");
  EXPECT_EQ(fig.Count, -3);
  EXPECT_EQ(fig.Code, 12345678901234567890u);
  EXPECT_EQ(fig.Weight, 0.5f);
  EXPECT_TRUE(fig.Ripe);
  EXPECT_EQ(fig.Skin, Market::Colour::Red);
  EXPECT_EQ(fig.Friends, (std::vector<std::string>{"Plum", "Pear"}));
  EXPECT_EQ(fig.Seeds, (std::vector<int>{1, 0, 0}));
  EXPECT_EQ(fig.Prices, (std::vector<float>{1.5f, 2}));
  EXPECT_EQ(fig.Days, (std::vector<bool>{true, false}));
}

TEST_F(CSVReaderTest, EmptyAndInvalidCellsKeepDefault) {
  auto rows = Parse("Name,Count,motto,Seeds,Friends\n-,-,-,-,-\nFig,many,old,  ,\n");
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(rows[0]->Count, 7);
  EXPECT_EQ(rows[0]->Motto, std::nullopt) << "a column with a similar name was read";
  EXPECT_EQ(rows[0]->Seeds, std::nullopt);
  EXPECT_EQ(rows[0]->Friends, std::vector<std::string>());
}

TEST_F(CSVReaderTest, RowsWithoutAFirstCellAreSkipped) {
  auto rows = Parse("Name,Count\nthe,second record\n,1\n# a remark\n\nFig,2\n");
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(rows[0]->Name, "Fig");
  EXPECT_TRUE(TakeLogged("CSV parse error: value is null, path: Config/Fruit, index: 1"));
  EXPECT_TRUE(Parse("Name,Count\nthe,second record\n").empty());
  EXPECT_TRUE(Parse("").empty());
}

TEST_F(CSVReaderTest, MalformedTableThrows) {
  for (const char* text : {"Name,Count\n-,-\nFig,1\nPlum\n", "Name,Count\n-,-\nFig,1\n\"Plum,2\n"})
    EXPECT_THROW(Parse(text), CsvError) << text;
  EXPECT_THROW(CSVReader::ParseCSVFileWithContent<Fruit>(Bytes(13)), CipherError);
}

TEST_F(CSVReaderTest, TablesLoadFromAssetsAndLooseFiles) {
  std::string table = "Name\n-\nFig\n";
  WriteToPackage("Config/Fruit", table);
  EXPECT_EQ(CSVReader::ParseCSVFile<Fruit>("Config/Fruit", 4).size(), 1u);

  std::filesystem::create_directories(folder + "/data");
  std::ofstream(folder + "/data/Loose.csv") << table;
  std::string loose = folder + "/data/Loose";
  EXPECT_TRUE(CSVReader::ParseCSVFile<Fruit>(loose, 4).empty()) << "an unencrypted sheet was read";
  EXPECT_TRUE(TakeLogged("Can not find csv at " + loose));
  CSVReader::useEncrypted = false;
  EXPECT_EQ(CSVReader::ParseCSVFile<Fruit>(loose, 4).size(), 1u);
  CSVReader::useEncrypted = true;
}

TEST_F(CSVReaderTest, AsyncParseReturnsRowsInLaterFrame) {
  WriteToPackage("Config/Fruit", "Name\n-\nFig\n");
  auto rows = CSVReader::ParseCsvFileAsync<Fruit>("Config/Fruit", 4);
  auto none = CSVReader::ParseCsvFileAsync<Fruit>("Config/Nothing", 4);
  FramesUntil(rows);
  FramesUntil(none);
  EXPECT_EQ(rows.Get().size(), 1u);
  EXPECT_TRUE(none.Get().empty());
  EXPECT_TRUE(TakeLogged("ParseCsvFileAsync  GetTextContextForCsvAsync Null at Config/Nothing"));
}

TEST_F(CSVReaderTest, CellReadersFindColumnByName) {
  std::vector<std::string> headers{"Hex", "Text", "Empty"}, values{"ffffffff", "a\\nb", ""};
  using TamberUtils::CSVData;
  EXPECT_EQ(CSVData::ReadHexInt("Hex", headers, values), -1);
  EXPECT_EQ(CSVData::ReadString("Text", headers, values), "a\nb");
  EXPECT_EQ(CSVData::ReadString("Empty", headers, values, "default"), "default");
  EXPECT_EQ(CSVData::ReadText("Empty", headers, values), std::nullopt);
  EXPECT_EQ(CSVData::GetFieldValueWithFieldName("Empty", headers, values), "");
  EXPECT_EQ(CSVData::GetFieldValueWithFieldName("text", headers, values), std::nullopt);
  EXPECT_EQ(CSVData::ReadInt("Hex", headers, {}, 5), 5);
}

TEST_F(CSVReaderTest, SettingsTableSetsStaticFields) {
  using Market::Press;
  CSVReader::ParseCSVFileWithContent<Press>(
      "name,type,value\n-,-,-\nTons,INT,12\nSpeed,float,0.5\nLoud,bool,true\nOwner,colour,red\nTaste,int,1\n", 4, "");
  EXPECT_EQ(Press::Tons, 12);
  EXPECT_EQ(Press::Speed, 0.5f);
  EXPECT_TRUE(Press::Loud);
  EXPECT_EQ(Press::Owner, "") << "a column of an unknown type was read";
  EXPECT_TRUE(TakeLogged("No valid var type found, name = Taste. Is it server only?"));
}

}  // namespace
