namespace Harbinet.Ui.Gallery;

/// <summary>What tells players how things stand: progress, time left, messages, switches and waiting. Each has a tab.</summary>
[Scene("Gallery.Feedback")]
sealed class FeedbackGallery : ScreenScene
{
    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(),
        TabbedPages(0,
            ("glyphs/trophy", "Progress", Page("Progress", Mission(), Turn(), CountDowns())),
            ("glyphs/bell", "Messages", Page("Messages",
                Pair(Toast(ToastType.Info, "cards", "Your friend Milo is at the table"),
                    Toast(ToastType.Error, "lock", "The table was closed. Your entry has been paid back to you.")),
                Pair(Toast(ToastType.Prize, "token", "You won 86 gems"),
                    Toast(ToastType.Wait, "clock", "The next chest opens in two hours")),
                Pair(Toast(ToastType.Gift, "gift", "A gift from Ines"), Toast(ToastType.Key, "key", "You found a key")),
                TealButton("Load", () => BlackOverlayLoadingComponent.ShowUntil(() => false, 3, "RequestError", ""), "glyphs/refresh")
                    .Layout(height: 112))),
            ("glyphs/gear", "Switches", Page("Switches",
                Line("glyphs/sound", "Sound", Switch(true, Nothing)),
                Line("glyphs/music", "Music", Switch(false, Nothing)),
                Line("glyphs/play", "Speed", Choice(1, Nothing, "1x", "2x", "3x").Size(390, 82)),
                Hay()))));

    static void Nothing<T>(T value) { }

    /// <summary>Fits upright and across.</summary>
    static Element Page(string title, params Element[] lines) => Area(PaperPanel(
        Column(24, lines).Fill(50, 44, 50, 84),
        Ribbon(title).At(new Vector2(0.5f, 1), 0, 4))).Size(980, 790).At(new Vector2(0.5f, 0.5f), 0, -16);

    static Element Pair(Element left, Element right) => WideRow(Theme.ButtonGap, left, right).Layout(height: 124);

    static Element Toast(ToastType type, string icon, string text) =>
        CreamButton(type.ToString(), () => ToastManager.Show(text, type, 2.5f), $"icons/{icon}");

    static Element Line(string glyph, string text, Element control) => Well(
        Icon(glyph, 52, Theme.Muted).At(new Vector2(0, 0.5f), 62),
        Text(text, 34, align: TextAlignment.CapitalLeft).Fill(122, 0, 400, 0),
        control.Do(built => built.RectTransform!.Pivot = new Vector2(1, 0.5f)).At(new Vector2(1, 0.5f), -28)).Layout(height: 126);

    /// <summary>Each match moves the bar on; the last one opens the chest.</summary>
    static Element Mission() => parent =>
    {
        BarFillerV2 bar = null!;
        Image chest = null!;
        var built = DarkPlate(
            Icon("icons/chest-wood", 130).Out<Image>(it => chest = it).At(new Vector2(0, 0.5f), 96),
            WhiteText("Win 3 matches", 32, FontWeight.Bold, TextAlignment.CapitalLeft).Top(44, 30).Fill(186, 108, 330, 26),
            ProgressBar(1, 3, onDark: true, format: "{0} / {1}").Out<BarFillerV2>(it => bar = it).Fill(186, 46, 330, 94),
            SunButton("Win", Win).Size(250, 104).At(new Vector2(1, 0.5f), -160)).Layout(height: 176)(parent);
        bar.UnitPerSecondSpeed = 2;
        bar.onAnimationCompleted.AddListener(OpenWhenFull);
        return built;

        void Win() => bar.Target = bar.CurrentValue >= bar.MaxValue ? 0 : MathF.Floor(bar.CurrentValue) + 1;

        void OpenWhenFull()
        {
            var isFull = bar.CurrentValue >= bar.MaxValue;
            chest.Sprite = Sprites.Get(isFull ? "icons/chest-wood-open" : "icons/chest-wood");
            if (!isFull)
                return;
            chest.Transform.TweenPunchScale(new Vector3(0.25f, 0.25f, 0), 0.5f);
            ToastManager.Show("The chest is yours", ToastType.Prize, 2.5f);
        }
    };

    /// <summary>Drains over and over.</summary>
    static Element Turn() => parent =>
    {
        var built = Picture("ui/progress-track").Layout(height: 36)(parent);
        built.AddComponent<BarFiller>(filler => filler.bar = Picture("ui/progress-sun").Fill(0, 4, 0, 4).Do(bar =>
        {
            var rect = bar.RectTransform!;
            (rect.AnchorMax, rect.Pivot, rect.AnchoredPosition) = (new Vector2(0, 1), new Vector2(0, 0.5f), new Vector2(4, 0));
        })(built.Transform).RectTransform);
        Icon("icons/clock", 64).OutsideLayout().At(new Vector2(0, 0.5f), 10)(built.Transform);
        built.AddComponent<Repeated>(it => it.Action = again => built.GetComponent<BarFiller>()!.StartTimer(8, again));
        return built;
    };

    static Element CountDowns() => WideRow(Theme.ButtonGap,
        CountDown("Season", "medal-gold", TimeSpan.FromHours(53.2), TimeFormatType.Adaptive4Numbers),
        CountDown("Chest", "chest-teal", TimeSpan.FromHours(4.21), TimeFormatType.Auto4Letters),
        CountDown("Gift", "gift", TimeSpan.FromSeconds(10), TimeFormatType.AutoFormatLegacy)).Layout(height: 250);

    /// <summary>Starts again when its time is up.</summary>
    static Element CountDown(string text, string icon, TimeSpan time, TimeFormatType format) => parent =>
    {
        TextLabel label = null!;
        var built = Well(
            Text(text, Theme.BodyText, Theme.Muted).Top(40, 20, 12),
            Icon($"icons/{icon}", 130).At(new Vector2(0.5f, 0.5f), 0, 6),
            Text("", 38, weight: FontWeight.ExtraBold).Out<TextLabel>(it => label = it).Bottom(48, 18, 12))(parent);
        var timer = built.AddComponent<TimerController>(it => it.timeFormat = format);
        timer.OnEndTimer.AddListener(Start);
        Start();
        return built;

        void Start()
        {
            timer.Initialize(ServiceLocator.NowProvider.UtcNow + time, reset: true);
            timer.StartTimer(label);
        }
    };

    /// <summary>Held, the button gives more and more.</summary>
    static Element Hay()
    {
        var given = 0;
        TextLabel label = null!;
        return Line("glyphs/plus", "Hold to give", Row(20,
            Text("0", 44, weight: FontWeight.ExtraBold).Layout(150, 84).Out<TextLabel>(it => label = it),
            RoundButton("teal", "glyphs/plus").Layout(92, 98)
                .With<RepeatButton>(button => button.trigger.AddListener(() => label.Text = $"{++given}"))).Size(270, 98));
    }

    /// <summary>Does something again whenever it is done.</summary>
    sealed class Repeated : Component
    {
        public Action<Action> Action { get; set; } = null!;

        // By the second frame everything has its size.
        protected override void OnStart() => Tweens.Call(0.01, Again).SetTarget(this);

        void Again() => Action(Again);
    }
}
