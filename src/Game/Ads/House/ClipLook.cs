namespace Harbinet.Ads;

static class ClipLook
{
    public static Element Screen(ClipPlayer player, HouseClip clip) => Area(
        Backdrop("table/room"),
        Area(
            Picture("ui/glow", Theme.TealLight.WithAlpha(0.5f)).Size(1200, 1200),
            Area().Named("Stage").Do(built => player.stage = built.Transform)
        ).Size(1000, 800).In(new Spot(0.5f, 0.5f, 0, 260), new Spot(0.5f, 0.5f, -400, -30)),
        Words(player, clip).Size(800, 420).In(new Spot(0.5f, 0.5f, 0, -570, 1.2f), new Spot(0.5f, 0.5f, 520, -30)),
        Pill("dark", WhiteText("clip_label".GetLocalization(), 32, color: Theme.Candle)).Size(420, 72).At(new Vector2(0, 1), 246, -86),
        CountDown(player).Size(96, 96).At(Vector2.One, -316, -84),
        RoundButton("dark", "glyphs/sound", player.SwitchSound, 96).AsSwitch().At(Vector2.One, -200, -86).Named("clip sound")
            .Do(built => player.soundSign = built.GetComponentsInChildren<Image>(includeInactive: true).Last()),
        RoundButton("coral", "glyphs/close", player.AskToClose, 96).At(Vector2.One, -84, -86).Named("clip close")
            .Do(built => player.closeButton = built),
        BusySign(72, Color.White).At(Vector2.One, -84, -84).Hidden().Do(built => player.busySign = built)).Blocking();

    public static Element Question(Action leave, Action stay) => NoticePanel(
        Icon("icons/gift", 300).At(new Vector2(0.5f, 1), 0, -272), "clip_leave_title".GetLocalization(), null,
        NoticeText("clip_leave_text".GetLocalization()),
        CreamButton("clip_leave".GetLocalization(), leave).Named("clip leave"),
        SunButton("clip_stay".GetLocalization(), stay).Named("clip stay"));

    static Element Words(ClipPlayer player, HouseClip clip) => PaperPanel(
        Text("", 46, wrap: true).Fill(56, 56, 56, 96).Named("clip caption").Out<TextLabel>(built => player.caption = built),
        Ribbon($"clip_{clip.Id}".GetLocalization()).Size(640, 120).At(new Vector2(0.5f, 1), 0, 4));

    static Element CountDown(ClipPlayer player) => Area(
        Picture("ui/round-dark").Fill(0, -6, 0, 0),
        Picture("ui/ring-timer", Theme.Sun).Fill().Out<Image>(built => (player.ring = built).FillRound()),
        WhiteText("", 38).Named("clip count").Out<TextLabel>(built => player.count = built));

    static void FillRound(this Image ring)
    {
        ring.ImageType = ImageType.Filled;
        ring.FillMethod = FillMethod.Radial360;
        ring.FillOrigin = 2;
        ring.FillClockwise = false;
    }
}
