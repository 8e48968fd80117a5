/*
 * Builds the panel's scene from element functions: a password form and a view of four tabs hang
 * under one hidden gate object, and a set of small builders supplies the rows of the tab pages.
 * The gate is put together while inactive and then switched on. At that moment AdminDisabler
 * removes it for anyone who is no developer, and AdminPasswordUI decides which of the two views
 * shows. Builders that take a tool name ask the developer data whether the server has it, and hide
 * their part if it doesn't.
 */
using Harbinet.Protocol;

namespace Harbinet.Support;

public sealed class AdminPanelSceneController : SuperFunSceneController
{
    /// <summary>
    /// A constant, because the Scene attribute below takes it and an attribute's argument has to be
    /// known at compile time.
    /// </summary>
    public const string SceneName = "AdminPanel";
}

/// <summary>The developers' tools behind their password. What this server can't do isn't shown.</summary>
[Scene(AdminPanelSceneController.SceneName)]
sealed class AdminPanelScene : PanelScene<AdminPanelSceneController>
{
    protected override Element Content(AdminPanelSceneController screen) => Area(
        ScreenTitle("Developers", hasCounters: false),
        // Put together as a whole, since its parts wake with the gate.
        Area().Hidden().With<AdminDisabler>().Do(static gate =>
        {
            // Comes first because the form and the UI both need it: the form's text field is
            // stored in it, and the UI listens to its event.
            AdminPasswordChecker checker = new SceneObject("password", gate.Transform).AddComponent<AdminPasswordChecker>();
            var ui = gate.AddComponent<AdminPasswordUI>();
            ui.passwordChecker = checker;
            // An Element is a function that builds under the transform it is given. This call also
            // fills checker.passwordField, so it has to run before that field is read for
            // ui.inputField.
            ui.adminPasswordContainer = Password(checker)(gate.Transform);
            ui.adminSettingsPanel = Settings().Hidden()(gate.Transform);
            ui.inputField = checker.passwordField;
            // Stays last: AdminPasswordUI.OnEnable uses the checker and both views at once, and
            // would meet null if the gate were switched on earlier.
            gate.SetActive(true);
        }));

    /// <summary>
    /// Submitting the field and pressing the button take the same way into the checker, which reads
    /// the text from the field stored in it here.
    /// </summary>
    static Element Password(AdminPasswordChecker checker) => PaperPanel(
        Icon("glyphs/key", 110, Theme.Muted).At(new Vector2(0.5f, 1), 0, -110),
        Text($"`{StartCommand.Serve} admin PLAYER on` prints the password.", 30, Theme.Muted, wrap: true).Top(90, 190, 60),
        TextField("password", submitted: _ => checker.AccessAdminSettings()).Bottom(Theme.TouchTarget, 210, 60).Named("password field")
            .Out<InputField>(field => checker.passwordField = field),
        SunButton("Open", checker.AccessAdminSettings).Named("open").Bottom(116, 56, 60)
    ).Size(860, 560).At(new Vector2(0.5f));

    /// <summary>
    /// The Build calls run as soon as this method is called, not when a tab is opened. Settings
    /// that a page reads while building are therefore as old as the panel.
    /// </summary>
    static Element Settings() => TabbedPaper(
        ("player", "glyphs/person", "Player", Page(PlayerPage.Build())),
        ("match", "glyphs/grid", "Match", Page(MatchPage.Build())),
        ("server", "glyphs/wrench", "Server", Page(ServerPage.Build())),
        ("groups", "glyphs/friends", "Groups", Page(GroupsPage.Build()))
    ).Shaped(static (rect, isWide) => rect.Stretch(isWide ? 240 : Theme.Margin, 30, isWide ? 240 : Theme.Margin, isWide ? 150 : 180));

    /// <summary>With room for the buttons' shadows inside the window that cuts them off.</summary>
    static Element Page(Element[] parts) => ScrollView(Axis.Vertical, 14, parts)
        .Do(static list => list.GetComponentInChildren<VerticalLayoutGroup>(includeInactive: true)!.Padding = new(14, 14, 0, 20))
        .WithScrollbar();
}

/// <summary>The parts of which the developers' pages are made. Their texts are plain English.</summary>
static class AdminLook
{
    /// <summary>
    /// In an Entry the button keeps this width, while the field starts from width 0 and stretches
    /// over the rest of the row.
    /// </summary>
    const float ButtonWidth = 300;

    public static Element Heading(string text) =>
        Text(text, 36, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Layout(height: 72);

    /// <summary>
    /// Starts empty. The label goes out through take, so that a component can write its status into
    /// it later.
    /// </summary>
    public static Element Line(Action<TextLabel> take) =>
        Text("", Theme.BodyText, Theme.Muted, align: TextAlignment.CapitalLeft, wrap: true).Layout(height: 56).Out(take);

    /// <summary>
    /// The text doubles as the object's name, so changing the wording also changes the name under
    /// which the button is found.
    /// </summary>
    public static Element Press(string text, Action pressed, string? tool = null) =>
        CreamButton(text, pressed, size: 32).Layout(height: 92).Named(text).Hidden(!IsOffered(tool));

    /// <summary>A field, and a button that sends it.</summary>
    /// <param name="tool">What the server must be able to do.</param>
    public static Element Entry(string hint, string button, Action pressed, Action<InputField> take, string? tool = null) => Row(12,
        TextField(hint).Layout(width: 0, height: Theme.TouchTarget, flexibleWidth: 1).Named(hint).Out(take),
        TealButton(button, pressed, size: 30).Layout(ButtonWidth, Theme.TouchTarget).Named($"{button} {hint}")
    ).Layout(height: 92).Hidden(!IsOffered(tool));

    /// <summary>
    /// Takes no tool name, unlike Entry: the field sends nothing by itself and is hidden together
    /// with the Tool around it.
    /// </summary>
    public static Element Field(string hint, Action<InputField> take) =>
        TextField(hint).Layout(height: Theme.TouchTarget).Named(hint).Out(take);

    /// <summary>
    /// The text ends 180 short of the right edge, which leaves room for the switch placed 84 in
    /// from it. Callers who don't need the Toggle leave take out.
    /// </summary>
    public static Element Flag(string text, bool isOn, Action<bool> changed, Action<Toggle>? take = null) => Well(
        Text(text, Theme.BodyText, align: TextAlignment.CapitalLeft).Fill(30, 0, 180, 0),
        Switch(isOn, changed).Named(text).At(new Vector2(1, 0.5f), -84).Out<Toggle>(toggle => take?.Invoke(toggle))).Layout(height: 92);

    /// <summary>Parts below each other with the component that they belong to.</summary>
    public static Element Tool<T>(Func<T, Element[]> parts, string? tool = null) where T : Component, new() =>
        Column(12).With<T>(it => it.Transform.Build(parts(it))).Hidden(!IsOffered(tool));

    /// <summary>
    /// No name means that nothing is needed from the server, so the part shows. With "SetCoins",
    /// for example, the part shows only if the developer data has that tool.
    /// </summary>
    static bool IsOffered(string? tool) => tool is null || ServiceLocator.DeveloperDataGetter.Has(tool);
}
