using static Harbinet.Players.PlayerParts;

namespace Harbinet.Account;

/// <summary>The popup of a move: one paper for each state, above the loading screen.</summary>
static class MigrationPopupLook
{
    const int Order = 9030;
    const int MostPlayers = 4;

    static readonly MigrationFlowTranslations Texts = new()
    {
        devicePlayersLevel = "moving_player_level",
        popups =
        [
            new("moving_title", "moving_found", buttonOk: "moving_start", buttonCancel: "login_later"),
            new("moving_title", "moving_under_way"),
            new("moving_login_title", "moving_login", buttonOk: "confirm"),
            new("moving_login_title", "moving_login_failed", buttonOk: "moving_again", buttonCancel: "moving_without"),
            new("moving_done_title", "moving_done", buttonOk: "moving_play"),
            new("moving_failed_title", "moving_failed", buttonOk: "moving_close", buttonCancel: "loading_error_contact"),
            new("moving_failed_title", "moving_failed_before", buttonOk: "moving_close", buttonCancel: "loading_error_contact"),
            new("moving_players_title", "moving_players", buttonOk: "moving_close"),
        ],
    };

    public static T Open<T>() where T : Component, IMigrationFlowManager, new()
    {
        SharedParts.Ensure();
        var layer = SharedParts.Layer("Migration popup", Order, Area());
        var (manager, reading) = (layer.AddComponent<T>(), ServiceLocator.ReadingTime.Begin());
        layer.AddComponent<MigrationFlowInitializer>(it => it.settings = new() { translations = Texts, manager = manager });
        layer.AddComponent<UntilDestroyed>(it => it.Ended = reading.Dispose);
        Popup.Open(layer.Transform, "Migration",
            static () => ScreenShape.IsLandscape ? new(new(1240, 760)) : PopupShape.OfHeight(1000), Panels(), isCalm: false);
        return manager;
    }

    static Element Panels() => Driven<MigrationFlowPopup>(static flow => Area(
        Panel<MigrationFlowPopupPanelStart>(0, "moving", flow.StartMigration, flow.CancelMigration,
            panel => Text("", 44, weight: FontWeight.ExtraBold).Verbatim().Named("username")
                .Out<TextLabel>(label => panel.textUsername = label)),
        Panel<MigrationFlowPopupPanelProgress>(1, "moving", null, null, panel => Area(
            ProgressBar(0).Out<BarFillerV2>(bar => panel.slider = bar).Bottom(44),
            Text("", 40, weight: FontWeight.ExtraBold).Bottom(50, 60).Named("progress")
                .Out<TextLabel>(label => panel.textProgress = label))),
        Panel<MigrationFlowPopupPanelSocial>(2, "login", flow.SocialConfirm, null),
        Panel<MigrationFlowPopupPanelSocial>(3, "login", flow.SocialRetry, flow.SocialSkip),
        Panel<MigrationFlowPopupPanel>(4, "moving-done", () => flow.OnClose(true), null),
        Panel<MigrationFlowPopupPanel>(5, "moving-failed", flow.CancelMigration, flow.ContactUs),
        Panel<MigrationFlowPopupPanelFailAlreadyMigrated>(6, "moving-failed", flow.CancelMigration, flow.ContactUs,
            panel => Text("", 44, weight: FontWeight.ExtraBold).Verbatim().Out<TextLabel>(label => panel.textUsername = label)),
        Panel<MigrationPopupDevicePlayers>(7, null, () => flow.OnClose(true), null, Players)
    ).Do(built => flow.panels = built.GetComponentsInChildren<MigrationFlowPopupPanel>(includeInactive: true)));

    static Element Panel<T>(int state, string? picture, Action? ok, Action? cancel, Func<T, Element>? more = null)
        where T : MigrationFlowPopupPanel, new() => Driven<T>(panel => PopupPanel(Texts.popups[state].title.GetLocalization(), null, false,
        picture is null ? Area() : Icon("notices/" + picture, 290).Shaped(static (rect, isWide) =>
        {
            rect.AnchorMin = rect.AnchorMax = isWide ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
            rect.AnchoredPosition = isWide ? new Vector2(225, 0) : new Vector2(0, -250);
        }),
        Area(
            Text(Texts.popups[state].description1.GetLocalization(), 36, Theme.Muted, wrap: true).Top(picture is null ? 90 : 180)
                .Named("description").Out<TextLabel>(label => panel.textDescription1 = label),
            more is null ? Area() : more(panel).Fill(top: picture is null ? 100 : 190, bottom: 160),
            WideRow(Theme.ButtonGap,
                cancel is null ? Area().Hidden() : CreamButton(Texts.popups[state].buttonCancel.GetLocalization(), cancel)
                    .Layout(width: 0, flexibleWidth: 2).Named("cancel").Out<TextLabel>(label => panel.textButtonCancel = label),
                ok is null ? Area().Hidden() : SunButton(Texts.popups[state].buttonOk.GetLocalization(), ok)
                    .Layout(width: 0, flexibleWidth: 3).Named("ok").Out<TextLabel>(label => panel.textButtonOk = label)
            ).Bottom(126)
        ).Shaped((rect, isWide) => rect.Stretch(isWide && picture is not null ? 440 : 56, 52, 56, isWide || picture is null ? 96 : 420))
    ).Do(paper => panel.textTile = paper.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true))).Hidden(state != 0);

    static Element Players(MigrationPopupDevicePlayers panel)
    {
        var slots = panel.playerGraphicInfo =
            [.. Enumerable.Range(0, MostPlayers).Select(static _ => new MigrationPopupDevicePlayers.PlayerGraphicInfo())];
        return Area([.. slots.Select(static (slot, index) => Well(
            Text("", 32, align: TextAlignment.CapitalLeft).Verbatim().Fill(34, 0, 300, 0).Out<TextLabel>(label => slot.displayName = label),
            Text("", 28, Theme.Muted, align: TextAlignment.CapitalRight).Fill(300, 0, 110, 0).Out<TextLabel>(label => slot.level = label),
            Icon("ui/badge-key", 56).At(new Vector2(1, 0.5f), -60).Do(built => slot.fbIcon = built),
            Area().Do(built => slot.appleIcon = built)
        ).Top(100, index * 114).Do(built => slot.playerObject = built))]);
    }

    /// <summary>Tells when the popup has gone, in whatever way.</summary>
    sealed class UntilDestroyed : Component
    {
        public Action Ended { get; set; } = null!;

        protected override void OnDestroy() => Ended();
    }
}
