using Harbinet.DailyMissionsV2;
using Harbinet.Notifications;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Home;

/// <summary>The older menu with the buttons that only it has, an options panel, and a layout that follows the calendar.</summary>
[Scene("Gallery.OlderMenu")]
sealed class OlderMenuGallery : ScreenScene
{
    protected override Element Content() => parent =>
    {
        OptionsPanelController options = null!;
        MenuComponent.Load();
        return Area(
            Area().With<MainCustomization>(static it =>
            {
                (it.from, it.to) = ("2020-01-01T00:00:00Z", "2100-01-01T00:00:00Z");
                (it.defaultMain, it.customizedMain) = (Backdrop("table/room")(it.Transform), Backdrop("table/terrace")(it.Transform));
                it.appLoadingPanel = Column(20, [.. Enum.GetValues<SpecialEventStatus>().Take(3).Select(EventLine)]).Size(560, 370)
                    .At(new Vector2(0.5f), 0, 300)(it.Transform).RectTransform!;
            }),
            Column(Theme.ButtonGap,
                TealButton("Hide the menu", MenuComponent.Hide).Layout(height: 110),
                TealButton("Show the menu", MenuComponent.Show).Layout(height: 110),
                SunButton("Options", () => options.AnimationEnter()).Layout(height: 110)).Size(560, 380).At(new Vector2(0.5f), 0, -80),
            Area().Hidden().With<OptionsPanelController>(it =>
            {
                (options, it.canvasGroup) = (it, it.SceneObject.AddComponent<CanvasGroup>(static group => group.Alpha = 0));
                it.optionsPanel = PaperPanel(
                    SettingsUI.Switches().Fill(38, 170, 38, 38),
                    CreamButton("Close", () => it.AnimationExit("")).Bottom(110, 44, 38)
                ).Size(700, 640).At(new Vector2(0.5f), 700)(it.Transform).RectTransform!;
            }))(parent);
    };

    static Element EventLine(SpecialEventStatus status) =>
        EventSectionContainer.Build().Layout(height: 70).Out<EventSectionContainer>(line => line.SetData(status, 0.2f * (int)status));
}

[Scene("MenuComponent")]
sealed class OlderMenuScene : ScreenScene
{
    protected override int Order => HomeFrame.MenuOrder;

    protected override Element Content() => canvas =>
    {
        var menu = canvas.SceneObject.AddComponent<MenuComponent>(it =>
            it.hideableCanvas = canvas.SceneObject.AddComponent<HideableCanvas>(layer => layer._canvas = canvas.GetComponent<Canvas>()!));
        return Area(Area(
            Area(
                    Entry(menu, "glyphs/grid", static button => button.With<MetaGamesButtonController>().WithBadge(Vector2.One, -14, -14)),
                    Entry(menu, "glyphs/star", static button => button.With<SuperFunButtonController>().WithBadge(Vector2.One, -14, -14)),
                    Entry(menu, "home/menu-cloche", static button => button.With<PalaceButtonController>(palace =>
                        (palace.colorSwitch, palace.notificationIconController, palace.autoShow) = (Colors(palace), Badge(palace), true))),
                    Entry(menu, "glyphs/flag", static button => button.With<MissionButtonCOntroller>(missions =>
                        (missions.buttonColorSwitch, missions.missionManager) = (Colors(missions), FullChest()))),
                    Entry(menu, "glyphs/gear", static button => button.With<OptionButtonController>(options =>
                    {
                        options.notificationIcon = Badge(options);
                        options.OnCheckUnreadMessages(1);
                    })))
                .Size(0, 0)
                .Shaped(static (line, isWide) => line.AnchorMin = line.AnchorMax = isWide ? new Vector2(1, 0.5f) : new Vector2(0.5f, 0))
                .With<MenuButtonPositionSetter>(static it =>
                    it.positions = [new("9:16", 150, new Vector2(30)), new("16:9", 150, new Vector2(30), vertical: true)])
        ).With<MenuComponentIphoneXAdjustement>())(canvas);
    };

    static Element Entry(MenuComponent menu, string sign, Func<Element, Element> controller) => controller(
        Picture("ui/round-dark").Containing(Icon(sign, 70, Theme.Mist).With<MenuIconAnimation>())
            .Pressable(() => MenuComponent.SetVisibility(InfoBarVisibility.CompleteShow, sign))
            .Do(built => menu.menuIcons.Add(
                new MenuIconPair(sign, built.GetComponentInChildren<MenuIconAnimation>(includeInactive: true)!, built))));

    static MissionsManager FullChest()
    {
        var missions = new MissionsManager();
        missions.ChestPopulate(new() { target = 5, score = 5, rank = 1 });
        return missions;
    }

    static ButtonColorSwitch Colors(Component button) => button.SceneObject.AddComponent<ButtonColorSwitch>(static it =>
        it.config = new ButtonConfig { blue = Sprites.Get("ui/round-dark"), orange = Sprites.Get("ui/round-teal") });

    static NotificationIconController Badge(Component button) =>
        NotificationIconController.Build().At(Vector2.One, -14, -14)(button.Transform).GetComponent<NotificationIconController>()!;
}
