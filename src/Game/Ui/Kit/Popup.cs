using System.Numerics;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Ui.Kit;

/// <summary>How much room a popup needs.</summary>
/// <param name="Size">The panel.</param>
/// <param name="Headroom">What stands out above the panel: a ribbon, a trophy.</param>
/// <param name="Aside">How far right of the middle it lies.</param>
public readonly record struct PopupShape(Vector2 Size, float Headroom = 60, float Aside = 0);

/// <summary>
/// A panel over a darkened screen. Every popup comes and goes with the same motion, shrinks until it fits into the window
/// and finds its place again when the window changes. One that can be dismissed goes with Escape, its close button or a
/// click beside it.
/// </summary>
public sealed class Popup : Component
{
    const float ScrimAlpha = 0.8f;
    const float ClosedScale = 0.86f;
    const float OpenTime = 0.28f;
    const float CloseTime = 0.16f;

    static readonly List<Popup> Stack = [];

    CanvasGroup group = null!;
    RectTransform place = null!;
    RectTransform panel = null!;

    /// <summary>Whether any popup is open; Escape then belongs to the last one.</summary>
    public static bool IsAnyOpen => Stack.Count > 0;

    /// <summary>False from the moment when it begins to close.</summary>
    public bool IsOpen { get; private set; } = true;

    /// <summary>The room that the popup needs, asked anew whenever the window changes.</summary>
    public Func<PopupShape> Shape { get; private set; } = null!;

    /// <summary>What to do when the player wants it away. Without it only the popup's own buttons help.</summary>
    public Action? Dismissed { get; set; }

    /// <summary>Whether a click beside the panel dismisses it, too.</summary>
    public bool GoesWithClickBeside { get; set; } = true;

    /// <param name="isCalm">Nothing goes on behind it that the player should see, so the screen is blurred.</param>
    public static Popup Open(Transform layer, string name, Func<PopupShape> shape, Element content, Action? dismissed = null, bool isCalm = true)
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
        FXController.Instance?.PlaySound(SoundId.closePopup);
        // What closes can't be used any more, and lets the pointer through to the screen below.
        group.Interactable = group.BlocksRaycasts = false;
        Tweens.Kill(panel);
        Tweens.Kill(group);
        panel.TweenScale(ClosedScale, CloseTime).SetEase(Ease.InCubic);
        group.TweenFade(0, CloseTime).OnComplete(() => Destroy(SceneObject));
    }

    void Build(Element content, bool isCalm)
    {
        group = SceneObject.AddComponent<CanvasGroup>(it => it.Alpha = 0);
        if (isCalm)
            Kit.Area().With<BlurredScreen>(it => it.Group = group)(Transform);
        Transform.Build(
            Kit.Fill(Theme.Scrim.WithAlpha(ScrimAlpha)).Named("scrim").Do(scrim => scrim.GetComponent<Image>()!.RaycastTarget = true)
                .With<Button>(button => button.OnClick.AddListener(ClickBeside)),
            Kit.Area(Kit.Area(content).Named("panel").Do(built => panel = built.RectTransform!)).Do(built => place = built.RectTransform!));
    }

    protected override void OnEnable()
    {
        FXController.Instance?.PlaySound(SoundId.openPopup);
        Stack.Add(this);
        Screen.Resized += Place;
        EventSystem.BackPressed += GoBack;
        Place();
        panel.LocalScale = new Vector3(ClosedScale, ClosedScale, 1);
        panel.TweenScale(Vector3.One, OpenTime).SetEase(Ease.OutBack);
        group.TweenFade(1, OpenTime * 0.6f);
    }

    protected override void OnDisable()
    {
        Stack.Remove(this);
        Screen.Resized -= Place;
        EventSystem.BackPressed -= GoBack;
    }

    protected override void OnRectChanged() => Place();

    void Place()
    {
        var (size, headroom, aside) = Shape();
        var room = RectTransform.Size - new Vector2(2 * Theme.Margin);
        var scale = MathF.Min(1, MathF.Min(room.X / (size.X + 2 * MathF.Abs(aside)), room.Y / (size.Y + headroom)));
        place.AnchorMin = place.AnchorMax = new Vector2(0.5f);
        place.SizeDelta = size;
        place.AnchoredPosition = new Vector2(aside, -headroom / 2) * scale;
        place.LocalScale = new Vector3(scale, scale, 1);
    }

    void ClickBeside()
    {
        if (GoesWithClickBeside)
            Dismiss();
    }

    void GoBack()
    {
        // Every open popup hears of Escape; the ones below the last must not follow it.
        if (Stack.Count > 0 && Stack[^1] == this)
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
    /// <summary>The paper of a popup with its ribbon across the top edge, and a close button when it can be closed.</summary>
    public static Element PopupPanel(string title, Action? close, bool defeat, params Element[] children) => PaperPanel(
        Area(children),
        Ribbon(title, defeat, 50).Size(680, 130).At(new Vector2(0.5f, 1), 0, 4).Named("title"),
        close is null ? Area() : RoundButton("coral", "glyphs/close", close, 92).At(new Vector2(1, 1), -20, -12).Named("close"));
}
