namespace Harbinet.Home;

/// <summary>A few words above a button.</summary>
public sealed class MenuBalloon : Component
{
    const float Seconds = 0.35f;

    public TextLabel text = null!;
    public bool visible;

    public void Show(string? key = null)
    {
        visible = true;
        Tweens.Kill(Transform);
        Transform.LocalScale = Vector3.Zero;
        ShowChildren(true);
        Transform.TweenScale(1, Seconds);
        if (!string.IsNullOrEmpty(key))
            text.Text = key.GetLocalization();
    }

    public void Hide()
    {
        visible = false;
        Tweens.Kill(Transform);
        Transform.TweenScale(0, Seconds).OnComplete(() => ShowChildren(false));
    }

    void ShowChildren(bool shown) => Transform.Children.Select(static child => child.SceneObject).ToArray().SetActiveIfNot(shown);
}
