/*
 * Builds whole HTML pages as strings: the sign-in form, a code with its QR picture, and the rows
 * of one transaction. Each public function composes its content, passes nicknames, refusals and
 * row values through Escaped, and has Page put the frame around it. Nothing is kept between calls.
 */
#include "Api/StandIn/Pages.h"
#include <fmt/format.h>
#include "Api/Client/ClientUtils.h"
#include "Api/StandIn/Tables/Tables.h"
#include "Engine/QrCode/QrCode.h"

namespace Quarnel::Api::StandIn {
// Replaces five characters that have a meaning in HTML by numeric references, so that the text can
// stand in an element or a quoted attribute. The cast to int makes fmt write the number and not
// the sign: less-than becomes reference 60.
static std::string Escaped(std::string_view text) {
  std::string result;
  for (const char sign : text)
    if (std::string_view("<>&\"'").find(sign) != std::string_view::npos)
      result += fmt::format("&#{};", static_cast<int>(sign));
    else
      result += sign;
  return result;
}
static std::string Page(std::string_view title, std::string_view content) {
  constexpr std::string_view style = R"(
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: #10181d; color: #eaf1f3;
    font: 18px/1.5 Play, "Noto Sans", sans-serif }
  main { width: 26em; max-width: 100%; box-sizing: border-box; padding: 32px; background: #1a262d;
    border-top: 2px solid #35505e }
  h1 { margin: 0 0 16px; font-size: 32px; line-height: 1.2 }
  p, dt, a { color: #9db2bc } .refusal { color: #ff5d47 }
  .code { font-size: 48px; font-weight: bold; letter-spacing: 8px; color: #ffb629; user-select: all }
  img { display: block; width: 256px; padding: 24px; background: #fff; image-rendering: pixelated }
  dl { display: grid; grid-template-columns: auto 1fr; gap: 8px 24px } dd { margin: 0; overflow-wrap: anywhere }
  input { box-sizing: border-box; width: 100%; margin-bottom: 16px; padding: 12px; border: 2px solid #35505e;
    background: #10181d; color: inherit; font: inherit }
  button { width: 100%; padding: 16px; border: 0; background: #ffb629; color: #1e2a30; font: bold 24px Play, sans-serif }
)";
  // The style comes in as an argument because its braces would count as placeholders within the
  // format string. Title and content are inserted as they are, so callers must escape what needs
  // it.
  return fmt::format(
      "<!DOCTYPE html>\n<html lang=\"en\"><meta charset=\"utf-8\"><meta name=\"viewport\" "
      "content=\"width=device-width\">\n"
      "<title>{} · Quarnel</title><style>{}</style>\n<main><h1>{}</h1>\n{}</main></html>\n",
      title, style, title, content);
}

std::string CodePage(const std::string& nickname, const std::string& code) {
  // The picture goes into the page itself as base 64, so the browser makes no second request for
  // it. The drawing is dereferenced at once, so code must be a text that fits in a QR code.
  const std::string picture = ClientUtils::Base64Encode(eng::encodePicture(*eng::drawQrCode(code)));
  // The cast to minutes drops a remainder: a codeLasts of 150 seconds would read as 2 minutes.
  return Page("Sign-in code",
              fmt::format("<p>Type it or scan it to play as <b>{}</b>. It signs in once, within {} minutes."
                          "</p>\n<div class=\"code\">{}</div>\n"
                          "<img alt=\"The same as a QR code\" src=\"data:image/png;base64,{}\">\n"
                          "<p><a href=\"?other\">For another player</a>\n",
                          Escaped(nickname),
                          std::chrono::duration_cast<std::chrono::minutes>(Tables::codeLasts).count(), code, picture));
}
std::string SignInPage(const std::string& refusal) {
  // The form names no action, so the browser posts it to the address the page came from. An empty
  // refusal just leaves its paragraph empty.
  return Page(
      "Sign-in code",
      fmt::format("<p>For whom?</p>\n<form method=\"post\"><label>Nickname<input name=\"nickname\" required "
                  "autofocus></label>\n<label>Password<input name=\"password\" type=\"password\" required></label>\n"
                  "<p class=\"refusal\">{}</p>\n<button>Get a code</button></form>\n",
                  Escaped(refusal)));
}
std::string TransactionPage(const std::vector<UserWalletHistoryRow>& rows) {
  if (rows.empty())
    return Page("Transaction", "<p>There is none with this id.</p>\n");
  std::string content;
  for (const UserWalletHistoryRow& row : rows) {
    content += "<dl>";
    // Leaves out a field whose value is empty, so a row without TxId shows no Id.
    const auto line = [&](const char* name, const std::string& value) {
      if (!value.empty())
        content += fmt::format("<dt>{}<dd>{}\n", name, Escaped(value));
    };
    line("Id", row.TxId.value_or(""));
    line("Amount", row.Amount.text() + " " + row.Currency.value_or(""));
    line("Kind", row.Type.value_or(""));
    line("Network", row.Network.value_or("") + " " + row.SubNetwork.value_or(""));
    const auto at = row.CreatedAt.parts();
    line("Time", fmt::format("{}-{:02}-{:02} {:02}:{:02} UTC", at.year, at.month, at.day, at.hour, at.minute));
    line("Status", row.Status.value_or(""));
    content += "</dl>\n";
  }
  return Page("Transaction", content);
}
}  // namespace Quarnel::Api::StandIn
