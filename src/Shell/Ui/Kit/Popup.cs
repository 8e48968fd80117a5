namespace Harbinet.Ui;

/// <summary>
/// A dialog within a screen, such as those at the card table; a popup that is a screen of its own is a
/// <see cref="PopupScene{T}"/>. One that can be dismissed goes with Escape, its close button or a click beside it.
/// </summary>
public sealed class Popup : Component
{
    const float ScrimAlpha = 0.8f;

    static readonly List<Popup> Stack = [];

    CanvasGroup group = null!;
    PopupTweenScaleAndFade motion = null!;

    /// <summary>Whether any popup is open.</summary>
    public static bool IsAnyOpen => Stack.Count > 0;

    /// <summary>One that outlives scenes, such as the sheet for a purchase, lies over whatever comes.</summary>
    public static bool IsOverAll => IsAnyOpen && !SceneManager.Scenes.Contains(Stack[^1].SceneObject.Scene);

    /// <summary>Escape belongs to the last one, unless a popup scene lies over it.</summary>
    public static bool HasBackKey =>
        IsAnyOpen && (IsOverAll || !SceneManager.ActiveScene.IsPopup() || Stack[^1].SceneObject.Scene == SceneManager.ActiveScene);

    /// <summary>False from the moment when it begins to close.</summary>
    public bool IsOpen { get; private set; } = true;

    /// <summary>False once another has opened over it.</summary>
    public bool IsLast => IsAnyOpen && Stack[^1] == this;

    /// <summary>The room that the popup needs, asked anew whenever the window changes.</summary>
    public Func<PopupShape> Shape { get; private set; } = null!;

    /// <summary>What to do when the player wants it away. Without it only the popup's own buttons help.</summary>
    public Action? Dismissed { get; set; }

    /// <summary>Whether a click beside the panel dismisses it, too.</summary>
    public bool GoesWithClickBeside { get; set; } = true;

    /// <param name="isCalm">Nothing goes on behind it that the player should see, so the screen is blurred.</param>
    public static Popup Open(
        Transform layer, string name, Func<PopupShape> shape, Element content, Action? dismissed = null, bool isCalm = true)
    {
        var root = Kit.Area().Named(name)(layer);
        return root.AddComponent<Popup>(popup =>
        {
            popup.Shape = shape;
            popup.Dismissed = dismissed;
            popup.Build(content, isCalm);
        });
    }

    public static Popup Open(Transform layer, string name, Vector2 size, Element content, Action? dismissed = null, bool isCalm = true) =>
        Open(layer, name, () => new PopupShape(size), content, dismissed, isCalm);

    /// <summary>Closes without another word.</summary>
    public void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        Stack.Remove(this);
        FXController.Instance?.PlaySoundSparingly(SoundId.closePopup);
        // What closes can't be used any more, and lets the pointer through to the screen below.
        group.Interactable = group.BlocksRaycasts = false;
        motion.AnimationExit("");
        Tweens.Call(motion.ExitTime, () => Destroy(SceneObject));
    }

    void Build(Element content, bool isCalm)
    {
        group = SceneObject.AddComponent<CanvasGroup>(it => it.Alpha = 0);
        if (isCalm)
        {
            // One that has only begun to go would stay for good in the picture of the screen.
            foreach (var former in Transform.Parent!.GetComponentsInChildren<Popup>().Where(static popup => !popup.IsOpen))
                former.SceneObject.SetActive(false);
            Kit.Area().With<BlurredScreen>(it => it.Group = group)(Transform);
        }

        Transform.Build(
            Kit.Fill(Theme.Scrim.WithAlpha(ScrimAlpha)).Named("scrim").Do(scrim => scrim.GetComponent<Image>()!.RaycastTarget = true)
                .With<Button>(button => button.OnClick.AddListener(ClickBeside)).AsGround(),
            PopupFrame.Around(content, Shape));
        motion = PopupFrame.Animate(SceneObject, group);
    }

    protected override void OnEnable()
    {
        FXController.Instance?.PlaySound(SoundId.openPopup);
        Stack.Add(this);
        EventSystem.BackPressed += GoBack;
        motion.AnimationEnter();
    }

    protected override void OnDisable()
    {
        Stack.Remove(this);
        EventSystem.BackPressed -= GoBack;
    }

    void ClickBeside()
    {
        if (GoesWithClickBeside)
            Dismiss();
    }

    void GoBack()
    {
        // Every open popup hears of Escape; the ones below the last must not follow it.
        if (HasBackKey && IsLast && !OpenMenu.CloseLast(this))
            Dismiss();
    }

    void Dismiss()
    {
        if (IsOpen)
            Dismissed?.Invoke();
    }
}

public static partial class Kit
{
    /// <summary>Where a panel opens its own popups, so that they lie over the top bar and the menu too.</summary>
    public static Element DialogLayer() =>
        Area().With<Canvas>(static it => (it.OverrideSorting, it.SortingLayerName) = (true, SharedParts.PopupLayer))
            .With<GraphicRaycaster>();

    /// <summary>The paper of a popup with its ribbon across the top edge, and a close button when it can be closed.</summary>
    public static Element PopupPanel(string title, Action? close, bool defeat, params Element[] children) => PaperPanel(
        Area(children),
        Ribbon(title, defeat, 50).Size(680, 130).At(new Vector2(0.5f, 1), 0, 4).Named("title"),
        close is null ? Area() : RoundButton("coral", "glyphs/close", close, 92).At(new Vector2(1, 1), -20, -12).Named("close"));
}
