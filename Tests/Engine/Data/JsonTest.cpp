#include <gtest/gtest.h>
#include "Engine/Data/Json.h"
#include "Engine/Data/JsonWriter.h"

using namespace eng;

static std::string errorOf(const auto& action) {
  try {
    action();
  } catch (const JsonError& error) {
    return error.what();
  }
  return "no error";
}

TEST(Json, KeepsDigitsOrderAndTexts) {
  const char* text = R"({"b":1.50,"a":[true,null,-0,1e300,12345678901234567890123],"":{},"t":"\u00e9\n\"\\\u0001/"})";
  const JsonValue value = JsonValue::parse(text);
  EXPECT_EQ(value.text(), R"({"b":1.50,"a":[true,null,-0,1e300,12345678901234567890123],"":{},"t":"é\n\"\\\u0001/"})");
}
TEST(Json, IsIndentedForPeople) {
  std::string text;
  JsonWriter(text, JsonWriter::Form::Indented).value(JsonValue::parse(R"({"a":[1,{}],"b":[]})"));
  EXPECT_EQ(text, "{\n  \"a\": [\n    1,\n    {}\n  ],\n  \"b\": []\n}");
}
TEST(Json, WritesNothingThatCantBeReadAgain) {  // a broken name would cost a whole saved game
  for (const std::string text : {"\xff", "a\xc3", "\xed\xa0\x80", "\xc0\x80\x01\"\\"}) {
    const JsonValue written = JsonValue::parse(JsonValue(JsonObject{{text, text}}).text());
    EXPECT_EQ(written.getIf<JsonObject>()->at(0).name.size(), text.size());
  }
}
TEST(Json, CountsTheLastOfMembersWithOneName) {
  EXPECT_EQ(JsonValue::parse(R"({"a":1,"b":2,"a":3,"a":4})").text(), R"({"a":4,"b":2})");
  std::string many = "{";
  for (int i = 0; i < 100; ++i)
    many += "\"" + std::to_string(i % 50) + "\":" + std::to_string(i) + (i < 99 ? "," : "}");
  const JsonValue value = JsonValue::parse(many);
  EXPECT_EQ(value.getIf<JsonObject>()->size(), 50u);
  EXPECT_EQ(value.find("7")->number<int>(), 57);
}
TEST(Json, TellsWhereTheTextIsBroken) {
  const std::pair<std::string, const char*> cases[] = {
      {"", "line 1, column 1"},
      {"{\n \"é\": 1,\n \"é\" 2}", "line 3, column 6"},
      {"[1,]", "line 1, column 4"},
      {"{} x", "line 1, column 4"},
      {std::string("{}\0{}", 5), "line 1, column 3"},
      {"[01]", "line 1, column 3"},
      {"[\"\xC3\x28\"]", "line 1, column"},
      {"[1", "line 1, column 3"},
      {std::string(100000, '['), "line 1, column 65: more than 64 levels"},
  };
  for (const auto& [text, place] : cases)
    EXPECT_TRUE(errorOf([&] { JsonValue::parse(text); }).starts_with(place))
        << text.substr(0, 20) << ": " << errorOf([&] { JsonValue::parse(text); });
  EXPECT_EQ(JsonValue::parse(std::string(64, '[') + std::string(64, ']')).kind(), std::string("an array"));
}
TEST(Json, ViewsInsistAndTellThePath) {
  const JsonValue document = JsonValue::parse(R"({"layers":[{"width":3},{"width":"x","name":null,"id":3000000000}]})");
  const JsonView view(document);
  EXPECT_EQ(view["layers"].items()[0]["width"].as<int>(), 3);
  const JsonView second = view["layers"].items()[1];
  EXPECT_EQ(second.get<std::string>("name", "none"), "none");
  EXPECT_EQ(second["id"].as<double>(), 3e9);
  EXPECT_EQ(errorOf([&] { second["width"].as<int>(); }), "layers[1].width: expected a number, found a text");
  EXPECT_EQ(errorOf([&] { second["id"].as<int>(); }), "layers[1].id: the number does not fit");
  EXPECT_EQ(errorOf([&] { second["height"]; }), "layers[1]: \"height\" is missing");
  EXPECT_EQ(errorOf([&] { view["layers"]["x"]; }), "layers: expected an object, found an array");
  EXPECT_EQ(errorOf([&] { view.items(); }), "expected an array, found an object");
}
TEST(Json, IsBuiltFromPlainValues) {
  const JsonValue value = JsonObject{{"i", -5}, {"f", 0.1f}, {"s", "x"}, {"b", false}, {"list", JsonArray{1, nullptr}}};
  EXPECT_EQ(value.text(), R"({"i":-5,"f":0.1,"s":"x","b":false,"list":[1,null]})");
  EXPECT_THROW(JsonValue(1.0 / 0.0), JsonError);
  EXPECT_EQ(value.find("f")->number<int>(), std::nullopt);
  EXPECT_EQ(JsonValue(1).find("x"), nullptr);
}
