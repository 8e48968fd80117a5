using Harbinet.Foundation;
using ILogger = Harbinet.Foundation.ILogger;

namespace Zivazo.ChatPacks.UI.Balloon;

/// <summary>The balloon of one seat. What its player sends is shown one after the other, and none of it is lost.</summary>
public sealed class PlayerBalloon : Component
{
    public readonly record struct ContentAndStyle(BalloonContents contents, BalloonStyle style);

    const float showDuration = 3;

    static readonly ILogger Logger = LogManager.GetLogger<PlayerBalloon>();

    readonly Queue<ContentAndStyle> queue = [];

    /// <summary>Whose balloon it is.</summary>
    public string playerId = "";

    public Ease popCurve = Ease.OutBack, hideCurve = Ease.InCubic;
    public float popDuration = 0.22f, hideDuration = 0.16f;
    public ActiveChildSelector modeSelector = null!;

    SceneObject tailBelow = null!, tailBeside = null!;
    bool showing;

    /// <summary>The next item pops up.</summary>
    public event Action? Popped;

    /// <summary>Nothing is left to show.</summary>
    public event Action? Emptied;

    public ActiveChildSelector ModeSelector => modeSelector;

    public bool IsShowing => showing;

    /// <param name="views">One for each kind of content.</param>
    public static Element Build(params Element[] views) => Driven<PlayerBalloon>(balloon => Area(
        Kit.Balloon("down", false).Do(built => balloon.tailBelow = built),
        Kit.Balloon("left", false).Hidden().Do(built => balloon.tailBeside = built),
        Area([.. views.Select(static view => view.Hidden())]).Fill(20, 8, 20)
            .With<ActiveChildSelector>(selector => balloon.modeSelector = selector)));

    /// <summary>The tail points left, or down at a place that far from the middle.</summary>
    public void PointAt(bool isBeside, float aside = 0)
    {
        tailBeside.SetActive(isBeside);
        tailBelow.SetActive(!isBeside);
        var tail = tailBelow.Find("Tail")!.RectTransform!;
        tail.AnchoredPosition = tail.AnchoredPosition with { X = aside };
    }

    public void Display(int emojiId, BalloonStyle style)
    {
        queue.Enqueue(new(new() { emojiCode = emojiId }, style));
        Logger.Debug("ADDO IN CODA");
        if (queue.Count != 1 || showing)
            return;
        Logger.Debug("SETUP DALLA CODA");
        Setup();
    }

    /// <summary>Leaves its place to something that must be read at once. What is still to be shown follows later.</summary>
    public void GiveWay(float seconds)
    {
        if (!showing)
            return;
        Tweens.Kill(Transform);
        Transform.LocalScale = Vector3.Zero;
        Tweens.Call(seconds, End).SetTarget(Transform);
    }

    protected override void OnEnable() => Transform.LocalScale = Vector3.Zero;

    void Setup()
    {
        var (contents, style) = queue.Peek();
        style.Fill(this, contents);
        if (showing)
            return;
        Logger.Debug("NON STO MOSTRANDO ANIMO");
        showing = true;
        Popped?.Invoke();
        AnimateBalloon();
    }

    void AnimateBalloon()
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = Vector3.Zero;
        Transform.TweenScale(1, popDuration).SetEase(popCurve);
        Transform.TweenScale(0, hideDuration).SetEase(hideCurve).SetDelay(showDuration).OnComplete(End);
    }

    void End()
    {
        showing = false;
        Logger.Debug("FINE ANIMO NEXT");
        Next();
    }

    void Next()
    {
        queue.Dequeue();
        // Whoever has muted the table or this player since wants to see none of it.
        if (MuteSetting.IsMute || MuteSetting.HasMutedPlayer(playerId))
            queue.Clear();
        if (queue.Count == 0)
        {
            Emptied?.Invoke();
            return;
        }

        Logger.Debug("CODA NON VUOTA");
        Setup();
    }
}
