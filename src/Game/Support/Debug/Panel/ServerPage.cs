/*
 * Lays out the server tab: the choice of server and session, content packs, device switches, the
 * store's state and known phrases. Most rows belong to a component that a Tool creates and that
 * receives its labels, fields and images while they are built. The settings for packs have no such
 * component and read and write the shared Packs object directly. So the order of the steps in
 * their callbacks matters here.
 */
using static Harbinet.Support.AdminLook;

namespace Harbinet.Support;

/// <summary>The server that the game plays on, and what the device does for developers.</summary>
static class ServerPage
{
    /// <summary>
    /// Looked up anew at each use, so the static callbacks need to capture nothing and work on what
    /// the ServiceLocator holds when they run.
    /// </summary>
    static AdminSettingsAssetBundlePathData Packs => ServiceLocator.Kept<AdminSettingsAssetBundlePathData>();

    /// <summary>
    /// No row here names a server operation, so none is hidden for the lack of one. The two pack
    /// buttons pass their number on to SetBundle, 0 for the players' packs and 1 for those in the
    /// making, and each image goes to the matching field. The switches for own packs and for the
    /// log show the setting as it was when the page was built.
    /// </summary>
    public static Element[] Build() =>
    [
        Heading("Server"),
        Tool<BackendDebugInterface>(static tool => [Line(label => tool.backendText = label)]),
        Tool<PreviewToggle>(static tool =>
        [
            WideRow(12, Word("Live", label => tool.live = label), Word("Preview", label => tool.preview = label)).Layout(height: 64),
        ]),
        Tool<BackendSelectorUI>(static tool =>
        [
            DropDownList().Named("servers").Out<DropDown>(list => tool.dropdown = list),
            Press("Quit: the choice holds from the next start", tool.Quit),
        ]),
        Tool<DevSetEnvironment>(static tool =>
        [
            Field("name of another server", field => tool.environmentNameInputField = field),
            Entry("its address", "Add and restart", tool.AddEnvironment, field => tool.ipAddressInputField = field),
        ]),
        CreamButton("Restart", size: 32).Layout(height: 92).Named("Restart").With<RestartButton>(),
        Tool<TestRefreshSession>(static tool => [Press("Sign in anew", tool.OnRefreshClicked)]),
        Tool<ClearProgressionBehaviour>(static tool =>
            [Press("Forget all that this device keeps (Dev only)", tool.Clear).OnlyByClick().Out<Button>(button => tool.button = button)]),

        Heading("Content packs"),
        Tool<BundlesSelectorUI>(static tool =>
        [
            WideRow(12,
                PackButton("For players", () => tool.SetBundle(0), image => tool.prod = image),
                PackButton("In the making", () => tool.SetBundle(1), image => tool.dev = image)).Layout(height: 92),
        ]),
        Flag("Use the build's own packs", Packs.UseBuildPath, static isOn => Packs.UseBuildPath = isOn),
        Entry("another folder", "Keep", static () => Packs.UpdateSettings(), static field =>
        {
            // Filled in before the listener is added, so that showing the kept folder doesn't
            // count as an edit.
            field.Text = Packs.MyBuildPath;
            // Takes over each change of the text at once. The "Keep" button passes no text to
            // UpdateSettings, so this is the way by which the typed folder reaches Packs.
            field.OnValueChanged.AddListener(static text => Packs.myBuildPathVariable = text);
        }),

        Heading("This device"),
        Tool<WinEasy>(static tool =>
            [Flag("Server and frame rate over the game", true, tool.SetDebugInterface, toggle => tool.toggle = toggle)]),
        Tool<LogDisabler>(static tool => [Flag("Write the log", LogEnabler.IsEnabled(), tool.SetLogEnabled)]),
        Press("Debug window", static () => ServiceLocator.DebugWindow.Open()),

        Heading("Store"),
        Tool<AdminPanelStoreStatus>(static tool =>
        [
            Line(label => tool.gsDataLoadedText = label), Line(label => tool.storeInitializedText = label),
            Line(label => tool.requestRunningText = label),
            Press("Load the store again", tool.ReloalStore),
        ]),
        Heading("Phrases from the server that the game knows"),
        Tool<CheckTranslationsSceneController>(static tool =>
            [Entry("phrases", "List", tool.OnCheckClicked, field => tool.outInputField = field)]),
    ];

    /// <summary>
    /// Hands its label out, so that PreviewToggle holds both words and can tell them apart.
    /// </summary>
    static Element Word(string text, Action<TextLabel> take) => Text(text, Theme.BodyText, weight: FontWeight.ExtraBold).Out(take);

    /// <summary>Red is the chosen one.</summary>
    static Element PackButton(string text, Action pressed, Action<Image> take) => Area(
            Fill(Color.White).Out(take),
            WhiteText(text, Theme.BodyText).Fill(12, 0, 12, 0))
        .Pressable(pressed).Named(text);
}
