using Harbinet.Home;
using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Account;

/// <summary>The settings' tab for everything about the account. Each concern adds its rows in a file of its own.</summary>
static partial class AccountTab
{
    const float RowHeight = 112, Gap = 14, StateHeight = 200, RowsFrom = 110 + StateHeight + 24;

    public static float Height => RowsFrom + Rows.Length * (RowHeight + Gap) + 30;

    static Element[] Rows => [.. InvitationRows(), .. LegalRows()];

    public static Element Build() => Area(
        SettingsLook.Heading("account_title", 34),
        State().Top(StateHeight, 110, Theme.PanelPadding),
        // A wide window is too low for all of them.
        ScrollView(Axis.Vertical, Gap, [.. Rows.Select(static row => row.Layout(height: RowHeight))]).WithScrollbar(isInMargin: true)
            .Fill(Theme.PanelPadding, Theme.PanelPadding, Theme.PanelPadding, RowsFrom));

    /// <summary>A line of the tab that leads somewhere.</summary>
    /// <param name="glyph">Such as "glyphs/document".</param>
    static Element Row(string glyph, string key, Action pressed) => Well(
        Icon(glyph, 54, Theme.Ink).At(new Vector2(0, 0.5f), 66),
        Text(key.GetLocalization(), 34, align: TextAlignment.CapitalLeft).Fill(124, 0, 80, 0),
        Icon("glyphs/arrow-right", 36, Theme.Muted).At(new Vector2(1, 0.5f), -46)).Named(key).Pressable(pressed);

    /// <summary>Who plays here, and whether the account can be found again elsewhere.</summary>
    static Element State() => Well(Driven<SocialButtonsController>(static buttons =>
    {
        var player = ServiceLocator.RuzuraDeze ?? new();
        var isLinked = player.SocialNetwork is not null;
        return Area(
            PlayerPortrait(128, player).At(new Vector2(0, 0.5f), 102),
            isLinked ? Picture("ui/badge-key").At(new Vector2(0, 0.5f), 156, -48) : Area(),
            Text("", 38, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Verbatim().Fill(196, 96, 330, 44).Named("player")
                .Out<TextLabel>(label => label.ShowName(player, Theme.Ink)),
            Text(isLinked ? "account_has_login".GetLocalization(ServiceLocator.LoginService.Name ?? "")
                    : (player.IsHB ? "account_has_code" : "account_is_guest").GetLocalization(),
                Theme.BodyText, Theme.Muted, align: TextAlignment.CapitalLeft, wrap: true).Verbatim()
                .Fill(196, 24, 330, 100).Named("state"),
            (isLinked ? CreamButton("disconnect".GetLocalization(), buttons.FacebookButtonClicked, size: 34)
                : TealButton("social_facebook".GetLocalization(), buttons.FacebookButtonClicked, "glyphs/key", 34))
                .Size(280, 100).At(new Vector2(1, 0.5f), -172).Named("connect"));
    }));
}
