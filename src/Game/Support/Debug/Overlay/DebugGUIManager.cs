namespace Harbinet.Support;

/// <summary>A component or an asset that draws controls of its own in the debug window.</summary>
public interface IDrawDebugGUI
{
    /// <summary>Called in each frame, for controls of the <see cref="DeveloperPanel"/>.</summary>
    void OnDebugGUI();
}

/// <summary>The debug window: it lists whatever can draw its own controls, and opens the one that is picked.</summary>
public sealed class DebugGUIManager : Component
{
    const float SmallestZoom = 1, LargestZoom = 4;

    public IDrawDebugGUI[] assetsWithDebugGUI = [];
    public IDrawDebugGUI? startOpenWith;

    /// <summary>A mouse hits smaller buttons than a finger.</summary>
    public float zoomDevice = 1;

    IDrawDebugGUI? current;
    IDrawDebugGUI[] loaded = [];
    bool guiOpen;
    float scroll;
    float zoomFactor;

    /// <summary>Puts the window back as it is now, whenever it is run.</summary>
    public Action Reset
    {
        get
        {
            var (wasOpen, shown) = (guiOpen, current);
            return wasOpen ? () => Open(shown) : Close;
        }
    }

    public void Open() => guiOpen = true;

    public void Open(IDrawDebugGUI? what) => (current, guiOpen) = (what, true);

    public void Close() => (current, guiOpen) = (null, false);

    public void Reload() => loaded =
    [
        .. SceneManager.Scenes.SelectMany(static scene => scene.Roots)
            .SelectMany(static root => root.GetComponentsInChildren<Component>(includeInactive: true)).OfType<IDrawDebugGUI>(),
    ];

    protected override void OnWakeUp()
    {
        zoomFactor = zoomDevice;
        if (startOpenWith is { } first)
            Open(first);
        Reload();
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        DeveloperPanel.Drawing += Draw;
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        DeveloperPanel.Drawing -= Draw;
        DeveloperPanel.Zoom = 1;
    }

    static string NameOf(IDrawDebugGUI entry) => $"{(entry as Component)?.Name ?? entry.ToString()} ({entry.GetType().Name})";

    static bool IsThere(IDrawDebugGUI entry) => entry is not EngineObject { IsDestroyed: true };

    void OnActiveSceneChanged(Scene? before, Scene now) => Reload();

    void Draw()
    {
        DeveloperPanel.Zoom = zoomFactor;
        using (DeveloperPanel.Row())
        {
            guiOpen = DeveloperPanel.Toggle("Debug GUI", guiOpen, width: 220 * zoomFactor);
            if (guiOpen && current is not null)
            {
                DeveloperPanel.Label(NameOf(current));
                if (DeveloperPanel.Button("Back", width: 120 * zoomFactor))
                    current = null;
            }
        }

        if (!guiOpen)
            return;
        zoomFactor = DeveloperPanel.Slider(zoomFactor, SmallestZoom, LargestZoom);
        if (current is not null)
        {
            if (IsThere(current))
                current.OnDebugGUI();
            return;
        }

        using (DeveloperPanel.Scroll(ref scroll, Screen.Height * 0.6f))
        {
            List("Objects in scene", loaded);
            List("Static Assets", assetsWithDebugGUI);
            if (DeveloperPanel.Button("Reload"))
                Reload();
        }
    }

    void List(string title, IDrawDebugGUI[] entries)
    {
        if (entries.Length > 0)
            DeveloperPanel.Label(title);
        foreach (var entry in entries.Where(IsThere))
        {
            DeveloperPanel.Enabled = entry is not Component { Enabled: false };
            if (DeveloperPanel.Button(NameOf(entry)))
                current = entry;
        }

        DeveloperPanel.Enabled = true;
    }
}
