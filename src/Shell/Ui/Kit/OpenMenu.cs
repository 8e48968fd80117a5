namespace Harbinet.Ui;

/// <summary>A menu within a screen, such as the one beside a friend's name.</summary>
sealed class OpenMenu : Component
{
    static readonly List<OpenMenu> Shown = [];

    public Func<bool> isOpen = null!;
    public Action close = null!;

    /// <returns>Whether the screen in front had one.</returns>
    public static bool CloseLast()
    {
        var last = Shown.FindLast(static menu => menu.SceneObject.Scene == SceneManager.ActiveScene && menu.isOpen());
        last?.close();
        return last is not null;
    }

    protected override void OnEnable() => Shown.Add(this);

    protected override void OnDisable() => Shown.Remove(this);
}
