namespace Harbinet.Home;

[Scene("NewTablesUIPopup")]
sealed class NewTablesPopupScene() : PlainNoticeScene("update", "new_tables");

[Scene("NewBadgesPopup")]
sealed class NewBadgesPopupScene() : PlainNoticeScene("rating", "new_badges");

[Scene("ShortMatchesPopup")]
sealed class ShortMatchesPopupScene() : PlainNoticeScene("rejoin", "short_matches");
