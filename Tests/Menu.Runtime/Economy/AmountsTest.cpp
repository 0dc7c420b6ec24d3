#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
using eng::Key;

struct AmountsTest : ScreenTest {
  AmountsTest() {
    write("test.xml", "<canvas client='yes'><object name='from' use='menu/economy/amount.xml' width='528'/></canvas>");
    field = engine.make("test.xml").find("from")->get<DecimalInputField>();
    field->input->focus();
    field->input->selectAll();
  }
  std::string Shown() {  // with the caret
    std::string text = field->input->text();
    return text.insert(static_cast<std::size_t>(field->input->caret()), "|");
  }
  eng::Ref<DecimalInputField> field;
};

TEST_F(AmountsTest, DigitsAreGroupedWhileTheyAreTyped) {
  EXPECT_EQ(field->input->text(), "0");
  EXPECT_TRUE(field->ValueParsed());
  const std::pair<const char*, const char*> cases[] = {{"1234567", "1 234 567|"},
                                                       {"0.1234567", "0.123456|"},
                                                       {"12,5", "12.5|"},
                                                       {"1.2.3", "1.23|"},
                                                       {"00", "0|"},
                                                       {"05", "5|"},
                                                       {"1000.", "1 000.|"},
                                                       {".57", "0.57|"},
                                                       {"12x-3", "123|"},
                                                       {"1.50", "1.50|"},
                                                       {"1 2 3 4 5", "12 345|"},
                                                       {"99999999999999999999999999999", "9 999 999 999 999 999 999|"}};
  for (const auto& [typed, expected] : cases) {
    field->input->selectAll();
    Press(Key::Backspace);
    EXPECT_FALSE(field->ValueParsed());
    for (const char* letter = typed; *letter; ++letter)
      Type({*letter});
    EXPECT_EQ(Shown(), expected) << typed;
    EXPECT_TRUE(field->ValueParsed());
  }
}

TEST_F(AmountsTest, TheCaretStaysAtItsDigit) {
  struct Case {
    const char* amount;
    int caret;
    Key key;
    const char* expected;
  };
  const Case cases[] = {{"1234567", 6, Key::Backspace, "1 234| 567"}, {"1234", 2, Key::Backspace, "1| 234"},
                        {"1234", 1, Key::Delete, "1 |234"},           {"1234", 2, Key::Delete, "1|34"},
                        {"1234", 1, Key::Backspace, "|234"},          {"1000", 1, Key::Backspace, "|0"}};
  for (const auto& [amount, caret, key, expected] : cases) {
    field->SetValue(*eng::Decimal::parse(amount));
    field->input->setCaret(caret);
    Press(key);
    EXPECT_EQ(Shown(), expected) << amount << " " << caret;
  }
  field->SetValue(1234567890);
  field->input->setCaret(1);
  Type(".");
  EXPECT_EQ(Shown(), "1.|234567");  // no more than six digits stay behind a point
}

TEST_F(AmountsTest, AValueThatIsSetIsAlwaysShown) {
  int typed = 0;
  eng::Subscriptions owner;
  owner.on(field->typed, [&] { ++typed; });
  for (int i = 0; i < 2; ++i) {  // MAX, emptied, MAX again
    field->SetValue(*eng::Decimal::parse("18.000000"));
    EXPECT_EQ(field->input->text(), "18");
    field->input->selectAll();
    Press(Key::Delete);
    EXPECT_EQ(field->input->text(), "");
    EXPECT_EQ(field->Value(), 18);
    EXPECT_FALSE(field->ValueParsed());
  }
  EXPECT_EQ(typed, 2);
  const std::pair<const char*, const char*> cases[] = {{"1.0000005", "1"}, {"1.0000015", "1.000002"}};
  for (const auto& [value, expected] : cases) {
    field->SetValue(*eng::Decimal::parse(value));
    EXPECT_EQ(field->input->text(), expected);
  }
}

TEST_F(AmountsTest, WhatIsWrongIsToldBelow) {
  using enum InputError;
  const AmountLimits usual{.Min = 20, .Max = 500, .UserMoney = 1000}, crossed{.Min = 50, .Max = 10, .UserMoney = 1000};
  struct Case {
    int amount;
    AmountLimits limits;
    std::vector<InputError> errors;
    const char* told;
  };
  const Case cases[] = {{20, usual, {}, ""},
                        {500, usual, {}, ""},
                        {0, usual, {Zero}, "Enter an amount"},
                        {1001, usual, {NotEnoughMoney}, "You have only 1 000 ZELT"},
                        {1000, {.UserMoney = 1000}, {}, ""},
                        {19, usual, {LTMin}, "At least 20 ZELT"},
                        {501, usual, {GTMax}, "At most 500 ZELT"},
                        {30, crossed, {LTMin, GTMax}, "At least 50 ZELT"}};
  for (const auto& [amount, limits, errors, told] : cases) {
    field->SetValue(amount);
    EXPECT_EQ(CheckRequirements(*field, limits), errors) << amount;
    ShowErrors(*field, errors, limits, "ZELT");
    EXPECT_EQ(Has("message") ? Text("message/text") : "", told);
    EXPECT_EQ(field->input->wrong(), !errors.empty() && amount > 0);
  }
  field->input->text = "";
  EXPECT_EQ(CheckRequirements(*field, usual), std::vector{Unparsed});
}

TEST_F(AmountsTest, WalletsHaveNamesAndAnOrder) {
  const Api::UserCryptoWalletDto a{.Network = "BSC", .SubNetwork = "BEP-20", .Currency = "usdt"};
  const Api::UserCryptoWalletDto b{.Network = "BSC", .Currency = "usdc"};
  EXPECT_EQ(NetworkToDropdownItem(a), "USDT (BEP-20)");
  EXPECT_EQ(NetworkToDropdownItem(b), "USDC (BSC)");
  EXPECT_TRUE(UserCryptoWalletDtoComparer()(b, a));
  EXPECT_FALSE(UserCryptoWalletDtoComparer()(a, a));
}
}  // namespace Quarnel::Menu
