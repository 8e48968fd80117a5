namespace Harbinet.Ui.Gallery;

/// <summary>Every shared part of the screens side by side.</summary>
[Scene("Gallery.Kit")]
sealed class KitGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        Ribbon("Your bid").At(new Vector2(0.5f, 1), 0, -110),
        Column(28,
            Row(16, SunButton("Play", size: Theme.MainButtonText).Layout(420, 128),
                CreamButton("Lobby", icon: "glyphs/home").Layout(300, 128)),
            Row(16, TealButton("Friends").Layout(240, 104), CoralButton("Coinche").Layout(280, 104)),
            Row(16, SunButton("Disabled").Layout(300, 104).Do(built => built.GetComponent<Button>()!.Interactable = false),
                RoundButton("cream", "glyphs/menu").Layout(100, 107), RoundButton("teal", "glyphs/chat").Layout(100, 107),
                RoundButton("coral", "glyphs/close").Layout(100, 107), RoundButton("cream", "icons/cards").Layout(100, 107)),
            Row(14,
                Key(null, Text("110", 42, weight: FontWeight.ExtraBold))
                    .Do(built => built.GetComponent<ChoiceKey>()!.IsChosen = true).Layout(170, 84),
                Key(null, Text("120", 42, weight: FontWeight.ExtraBold)).Layout(170, 84),
                Key(null, Text("80", 42, weight: FontWeight.ExtraBold))
                    .Do(built => built.GetComponent<Button>()!.Interactable = false).Layout(170, 84)),
            Row(40, Portrait("bob", "Nour").Layout(200, 200), Portrait("cap", "Tomas", ours: false, size: 160).Layout(160, 160),
                Balloon("left", true, Text("100", 40, weight: FontWeight.ExtraBold)).Layout(200, 98),
                Balloon("down", false, Text("Pass", 40, Theme.Muted, FontWeight.ExtraBold)).Layout(170, 98)),
            PaperPanel(Column(20,
                Well(Text("A well in paper", color: Theme.Muted)).Layout(height: 120),
                ProgressBar(2, 3, format: "{0} / {1}").Layout(height: 36),
                Row(24, Switch(true, _ => { }).Layout(112, 60), SlideBar(0.4f, _ => { }).Layout(360, 61)),
                TextField("Your name").Layout(height: 84)).Inset(50)).Layout(900, 480),
            Row(30, CurrencyPill("icons/coin", "12 450", () => { }).Layout(250, 68),
                CurrencyPill("icons/token", "86").Layout(220, 68), Badge("3").Layout(50, 48)),
            Choice(0, _ => { }, "Zivazo", "Coinche").Layout(560, 82)
        ).Size(1000, 1500).In(new(0.5f, 0.5f, 0, -75), new(0.5f, 0.5f, 0, -85, 0.58f), new(0.5f, 0.5f, 0, -85, 0.9f)));
}
