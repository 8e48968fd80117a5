namespace Harbinet.Support;

/// <summary>
/// The start-up step that offers the way back from another server: there the player may be no developer, so that the
/// settings have no choice, or nothing may answer. It asks once in each launch.
/// </summary>
public sealed class BackendServerSelection : AppLoadingOperation
{
    const float Width = 460;
    const float RowHeight = 64;

    public bool showGui;
    public ISorvelConnectionDatabase database = null!;
    public string[] setNames = [];

    static bool hasAsked;

    static BackendServerSelection() => World.Emptied += static () => hasAsked = false;

    public override void Run()
    {
        database = Services.Get<ISorvelConnectionDatabase>();
        setNames = [.. database.SetNames];
        if (hasAsked || database.IsLive)
        {
            Completed = true;
            return;
        }

        (hasAsked, showGui) = (true, true);
        DeveloperPanel.Drawing += Draw;
    }

    protected override void OnDestroy() => DeveloperPanel.Drawing -= Draw;

    void Draw()
    {
        if (!showGui)
            return;
        using var area = DeveloperPanel.Area(
            new(Screen.Width / 2 - Width / 2, Screen.Height / 2 - RowHeight, Width, RowHeight * (setNames.Length + 1)));
        foreach (var name in setNames)
            if (DeveloperPanel.Button("Restart to " + name, height: RowHeight))
                Choose(name);
    }

    /// <summary>The client may know its server already, so that another needs a new start.</summary>
    void Choose(string name)
    {
        showGui = false;
        DeveloperPanel.Drawing -= Draw;
        var isAnother = name != database.CurrentSetName;
        database.CurrentSetName = name;
        if (isAnother)
            AppRestart.Now();
        else
            Completed = true;
    }
}
