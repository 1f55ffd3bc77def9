/*
 * Gives a visitor each field of the news records, together with the field's name.
 */
#include "lobby/news/NewsPageEntry.h"

namespace PvMobile {

void NewsButton::Fields(Velkor::FieldVisitor& v) {
    v.I32("newsType", newsType);
    v.Text("newsData", newsData);
}

void NewsPageEntry::Fields(Velkor::FieldVisitor& v) {
    v.I32("platform", platform);
    v.Text("newsLabel", newsLabel);
    v.Text("title", title);
    v.Text("newsIcon", newsIcon);
    v.Date("startDate", startDate);
    v.Date("endDate", endDate);
    v.Text("fileName", fileName);
    v.Text("smallFileName", smallFileName);
    v.Text("desc", desc);
    // The button is a record of its own, whose fields come from `NewsButton::Fields`, so they stay
    // nested under "newsButton".
    v.Record("newsButton", newsButton);
    v.Bool("showInLoading", showInLoading);
    v.Bool("expand", expand);
}

}
