namespace Harbinet.Ui;

/// <summary>A menu within a screen, such as the one beside a friend's name.</summary>
sealed class OpenMenu : Component
{
    static readonly List<OpenMenu> Shown = [];

    public Func<bool> isOpen = null!;
    public Action close = null!;

    /// <returns>Whether the screen in front had one, or the dialog within it.</returns>
    public static bool CloseLast(Popup? dialog = null)
    {
        var last = Shown.FindLast(menu => menu.isOpen()
            && (dialog is null ? menu.SceneObject.Scene == SceneManager.ActiveScene : menu.Transform.IsChildOf(dialog.Transform)));
        last?.close();
        return last is not null;
    }

    protected override void OnEnable() => Shown.Add(this);

    protected override void OnDisable() => Shown.Remove(this);
}
