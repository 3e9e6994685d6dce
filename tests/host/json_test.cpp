#include "host/data/json.hpp"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "host/base/log.hpp"
#include "host/base/ordered_map.hpp"

namespace citywalk {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

enum class Kind : short { None, Shop = 3, Tower };
BOOST_DESCRIBE_ENUM(Kind, None, Shop, Tower)

struct Place {
  int id = -1;
  std::string name = "unnamed";
  Kind kind = Kind::None;
  bool open = true;
  float price = 1;
  std::vector<std::shared_ptr<Place>> near;
  bool visited = false;  // the app's own: not described
  std::string order;     // what AfterRead saw

  void AfterRead() { order = name + std::to_string(near.size()); }
};
BOOST_DESCRIBE_STRUCT(Place, (), (id, name, kind, open, price, near))

struct Base {
  long long Id = 0;
  std::optional<std::vector<int>> list;
};
BOOST_DESCRIBE_STRUCT(Base, (), (Id, list))

class Everything : public Base {
 public:
  std::map<int, std::string> by_number;
  OrderedMap<std::string, std::vector<bool>> by_text;
  std::optional<int> maybe;
  std::shared_ptr<Place> place;
  glm::vec3 spot{0};
  Date date;
  JsonValue any;
  double exact = 0;
  std::uint8_t small = 7;
  std::vector<Place> places;
  int Hidden() const { return hidden_; }

 private:
  int hidden_ = 0;
  BOOST_DESCRIBE_CLASS(Everything, (Base),
                       (by_number, by_text, maybe, place, spot, date, any, exact, small, places), (),
                       (hidden_))
};

template <class T>
struct Reply {
  T data{};
  bool status = false;
  std::optional<std::string> message;
  BOOST_DESCRIBE_CLASS(Reply, (), (data, status, message), (), ())
};

// What the log said meanwhile.
class JsonTest : public testing::Test {
 protected:
  JsonTest() {
    LogWritten().Add({&listener_, [this](const LogLine& line) { Logged.push_back(line.Message); }});
  }
  std::vector<std::string> Logged;

 private:
  Object listener_;
};

TEST_F(JsonTest, WritesAndReadsBackEveryKindOfField) {
  constexpr std::string_view text =
      R"({"Id":9007199254740993,"list":[],"by_number":{"-2":"b","7":"a"},"by_text":{"z":[true,false],"a":[]},)"
      R"("maybe":null,"place":{"id":1,"name":"\"东\\门\"\n\u0001","kind":4,"open":false,"price":0.1,"near":[]},)"
      R"("spot":{"x":1,"y":-2.5,"z":0},"date":"2024-05-01T02:20:30.25Z","any":{"b":[1,2.5,null],"a":"x"},)"
      R"("exact":29.7,"small":255,"places":[],"hidden_":3})";
  auto read = FromJson<Everything>(text);
  ASSERT_TRUE(read);
  EXPECT_EQ(ToJson(*read), text);
  EXPECT_EQ(read->place->name, "\"东\\门\"\n\x01");
  EXPECT_EQ(read->place->kind, Kind::Tower);
  EXPECT_EQ(read->Hidden(), 3);
  EXPECT_THAT(Logged, ElementsAre());

  EXPECT_EQ(ToJson(Base(), JsonForm::Indented), "{\n  \"Id\": 0,\n  \"list\": null\n}");
  EXPECT_EQ(ToJson(std::vector<double>{1e6, 99, 99.5, 1e-7, 0, NAN}), "[1000000,99,99.5,1e-07,0,null]");
  EXPECT_EQ(FromJson<double>("45.522659551393076"), 45.522659551393076);
}

TEST_F(JsonTest, TakesWhatAServerSends) {
  struct Case {
    std::string_view text;
    Place expected;
  };
  for (auto& [text, expected] : std::vector<Case>{
           {R"({"id":"12","price":"2.5","open":"0","kind":"3"})", {12, "unnamed", Kind::Shop, false, 2.5}},
           {R"({"id":3.0,"price":2,"open":0,"kind":"Tower"})", {3, "unnamed", Kind::Tower, false, 2}},
           {R"({"name":12.50,"open":"TRUE","visited":true,"what":{}})", {-1, "12.5"}},
           {R"({"name":["a",{"b":1}]})", {-1, R"(["a",{"b":1}])"}},
           {R"({"NAME":"second","Name":"third"})", {-1, "third"}},
           {R"({"name":"exact","NAME":"other"})", {-1, "exact"}},
           {R"({"id":null,"name":null,"open":null})", {0, "", Kind::None, false}},
           {"\xEF\xBB\xBF{\"id\":1,\"name\":\"\xE4\xB8\"}", {1, "\uFFFD"}},
       }) {
    auto place = FromJson<Place>(text);
    ASSERT_TRUE(place) << text;
    EXPECT_EQ(ToJson(*place), ToJson(expected)) << text;
    EXPECT_FALSE(place->visited);
  }
  EXPECT_THAT(Logged, ElementsAre());
}

TEST_F(JsonTest, WhatCannotBeReadIsSkippedAndNamed) {
  auto read = FromJson<Everything>(
      R"({"small":256,"maybe":"x","exact":1e400,"by_number":{"one":"a","2":"b","99999999999":"c"},"date":"2024-13-01","places":[{"id":1},5,null,)"
      R"({"id":{},"name":"kept","near":[{"id":[]}]}],"spot":"1 2"})");
  ASSERT_TRUE(read);
  EXPECT_EQ(read->small, 7);
  EXPECT_FALSE(read->maybe);
  EXPECT_THAT(read->by_number, ElementsAre(Pair(2, "b")));
  ASSERT_EQ(read->places.size(), 2u);
  EXPECT_EQ(read->places[1].id, -1);
  EXPECT_EQ(read->spot, glm::vec3(0));
  EXPECT_EQ(read->places[1].order, "kept1");
  EXPECT_THAT(Logged, ElementsAre(HasSubstr("Everything.small "), HasSubstr(".maybe "), HasSubstr(".exact "),
                                  HasSubstr(".by_number.one "), HasSubstr(".by_number.99999999999 "),
                                  HasSubstr("5 more")));
  EXPECT_EQ(FromJson<Everything>(R"({"spot":"1e300"})")->spot, glm::vec3(0)) << "no axis is endless";
}

TEST_F(JsonTest, AnEnvelopeHoldsAnyPayload) {
  EXPECT_EQ(FromJson<Reply<int>>(R"({"data":"7","status":1})")->data, 7);
  EXPECT_EQ(ToJson(Reply<std::shared_ptr<Place>>()), R"({"data":null,"status":false,"message":null})");
  auto reply = FromJson<Reply<JsonValue>>(R"({"data":{"id":5,"near":[{"id":6}]},"status":true})");
  EXPECT_EQ(reply->data.As<Place>()->near[0]->id, 6);
  EXPECT_EQ(FromJson<Place>(R"({"near":[{"id":6},null]})")->near.size(), 1u);
  EXPECT_THAT(*FromJson<std::vector<std::string>>(R"(["tea",null,"",3])"), ElementsAre("tea", "", "3"));
}

TEST_F(JsonTest, AnAbsentListIsNoEmptyList) {
  EXPECT_FALSE(FromJson<Base>("{}")->list);
  EXPECT_FALSE(FromJson<Base>(R"({"list":null})")->list);
  EXPECT_TRUE(FromJson<Base>(R"({"list":[]})")->list);
  EXPECT_EQ(FromJson<Base>(R"({"list":[1,"x",2]})")->list, (std::vector{1, 2}));
}

TEST_F(JsonTest, AShortTextCannotFillTheMemoryWithRecords) {
  std::string lists = "[";
  for (int i = 0; i < 300; ++i) {
    lists += "[{}";
    for (int j = 1; j < 1000; ++j) lists += ",{}";
    lists += i < 299 ? "]," : "]]";
  }
  size_t count = 0;
  auto read = FromJson<std::vector<std::vector<Place>>>(lists);
  for (auto& list : *read) count += list.size();
  EXPECT_EQ(count, 50'000u);
}

TEST_F(JsonTest, NothingComesOfNullOrABrokenText) {
  EXPECT_FALSE(FromJson<Place>("null"));
  EXPECT_THAT(Logged, ElementsAre());
  for (auto text : {"", "{\"id\":1", "<html>", "[]", "{} {}"}) {
    Logged.clear();
    EXPECT_FALSE(FromJson<Place>(text)) << text;
    EXPECT_EQ(Logged.size(), 1u) << text;
  }
}

TEST_F(JsonTest, AnObjectOfAnyShapeKeepsItsOrder) {
  JsonValue value(R"({"Id":7,"Name":"a","Extra":{"x":1.0}})");
  std::string keys;
  auto table = value.As<OrderedMap<std::string, JsonValue>>();
  ASSERT_TRUE(table);
  for (auto& [key, cell] : *table) keys += key + "=" + cell.As<std::string>().value() + " ";
  EXPECT_EQ(keys, "Id=7 Name=a Extra={\"x\":1} ");
  EXPECT_FALSE(JsonValue().As<int>());
}

TEST(Dates, AreReadInTheFormsThatServersUse) {
  setenv("TZ", "Asia/Shanghai", 1);
  tzset();
  for (auto& [text, utc] : std::map<std::string, std::string>{
           {"2024-05-01T10:20:30", "2024-05-01T02:20:30Z"},
           {"2024-05-01 10:20", "2024-05-01T02:20:00Z"},
           {"2024-5-1", "2024-04-30T16:00:00Z"},
           {"2024-05-01T10:20:30.1234567891+0100", "2024-05-01T09:20:30.123456789Z"},
           {"2024-05-01T10:20:30-05:30", "2024-05-01T15:50:30Z"},
           {"0001-01-01T00:00:00", "1970-01-01T00:00:00Z"},
           {"0000-00-00 00:00:00", "1970-01-01T00:00:00Z"}}) {
    auto date = ParseDate(text);
    EXPECT_EQ(date ? FormatDate(*date) : "none", utc) << text;
  }
  for (auto text :
       {"", "2024", "2024-02-30", "2024-05-01x", "2024-05-01T10", "2024-05-01T25:00", "9999-12-31"})
    EXPECT_FALSE(ParseDate(text)) << text;
  unsetenv("TZ");
  tzset();
}

TEST(OrderedMaps, KeepTheOrderOfFirstSetting) {
  OrderedMap<std::string, int> map{{"b", 1}, {"a", 2}, {"b", 3}};
  map["c"] = 4;
  int& stays = map["a"];
  auto copy = map;
  map.erase("b");
  map["b"] = 5;
  stays = 6;
  EXPECT_THAT(map, ElementsAre(Pair("a", 6), Pair("c", 4), Pair("b", 5)));
  EXPECT_THAT(copy, ElementsAre(Pair("b", 3), Pair("a", 2), Pair("c", 4)));
  copy.erase(copy.find("a"));
  EXPECT_FALSE(copy.contains("a"));
  EXPECT_EQ(copy.size(), 2u);
}

}  // namespace
}  // namespace citywalk
