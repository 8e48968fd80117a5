namespace Harbinet.Emoji;

public enum EmojiStatus
{
    IDLE = 0,

    /// <summary>Its motion plays.</summary>
    ACTIVE = 1,

    /// <summary>Not owned, or not to be chosen while another is placed.</summary>
    DISABLED = 2,

    /// <summary>A slot that waits for an emoji.</summary>
    SHAKING = 3,
}

/// <summary>The cell of one emoji.</summary>
public sealed class EmojiUI : Component
{
    const float PunchingMagnitude = 0.14f;
    const float PunchingSpeed = 0.25f;
    const float ShakingMagnitude = 4;
    const float ShakingSpeed = 0.14f;

    /// <summary>Eight cells that turn take more than half a core there, so they come to rest.</summary>
    const int SwingsWithoutGraphicsCard = 8;

    /// <summary>Every punch and shake acts on it.</summary>
    Transform background = null!;

    Transform socket = null!;
    SceneObject padlock = null!;
    SceneObject? staticView, animatedView;
    Action<EmojiUI>? clicked;

    public Emoji? emoji { get; private set; }
    public EmojiStatus status { get; private set; }

    public bool Used => emoji is { Active: true };
    public bool Owned => emoji is { owned: true };

    /// <param name="ground">Its picture; none for an emoji that stands free.</param>
    public static Element Build(string? ground, params Element[] marks) => Driven<EmojiUI>(cell => Area(
            ground is null ? Area() : Picture(ground).Fill(),
            Area().Inset(ground is null ? 0 : 16).Do(built => cell.socket = built.Transform),
            Icon("icons/lock", 50).At(new Vector2(1, 0), -30, 32).Hidden().Do(built => cell.padlock = built),
            Area(marks))
        .Do(built => cell.background = built.Transform));

    /// <summary>The same as a button.</summary>
    public static Element Cell(string ground, params Element[] marks) =>
        Build(ground, marks).Pressable()
            .Do(static built => built.GetComponent<Button>()!.OnClick.AddListener(built.GetComponent<EmojiUI>()!.OnEmojiTouched));

    public void Fill(Action<EmojiUI>? callback, Emoji shown)
    {
        (clicked, emoji) = (callback, shown);
        Destroy(staticView);
        staticView = shown.emojiSprite.Instantiate(socket, isGrey: !shown.owned);
        padlock.SetActive(!shown.owned);
        GoIdle();
    }

    public void Fill(EmojiUI other) => Fill(other.clicked, other.emoji!);

    public void ChangeEmoji(Emoji shown)
    {
        Fill(clicked, shown);
        PunchEmoji();
    }

    public void ChangeEmojiStatus(EmojiStatus newStatus, bool punch = false)
    {
        status = newStatus;
        if (newStatus == EmojiStatus.IDLE)
            GoIdle();
        if (newStatus != EmojiStatus.ACTIVE)
            return;
        if (punch)
            PunchEmoji();
        StartAnimation();
    }

    public void ShowStaticEmoji() => staticView?.SetActive(true);

    public void HideStaticEmoji() => staticView?.SetActive(false);

    /// <summary>One that isn't owned shows, in grey, how it would move.</summary>
    public void OnEmojiTouched()
    {
        if (emoji is null)
            return;
        clicked?.Invoke(this);
        if (!Owned && animatedView is null)
            StartAnimation();
    }

    public void PunchEmoji() => Punch(PunchingMagnitude, PunchingSpeed);

    public void PunchEmojiLow() => Punch(PunchingMagnitude / 2, PunchingSpeed * 1.5f);

    /// <summary>Wobbles until <see cref="LastShakeEmoji"/>, a little out of step with its neighbours.</summary>
    public void ShakeEmoji() => Shake(ShakingMagnitude, swings: 0);

    public void LastShakeEmoji()
    {
        Tweens.Kill(this);
        background.TweenRotation(0, ShakingSpeed).SetTarget(this);
    }

    protected override void OnDisable()
    {
        Tweens.Kill(this);
        Tweens.Kill(background);
        (background.LocalRotation, background.LocalScale) = (0, Vector3.One);
        GoIdle();
    }

    void Shake(float angle, int swings)
    {
        var isLast = Screen.IsPaintedByProcessor && swings == SwingsWithoutGraphicsCard;
        var swing = background.TweenRotation(isLast ? 0 : angle, ShakingSpeed).SetEase(Ease.InOutSine).SetTarget(this)
            .SetDelay(Chance.Shared.NextDouble() * ShakingSpeed / 3);
        if (!isLast)
            swing.OnComplete(() => Shake(-angle, swings + 1));
    }

    void Punch(float strength, float seconds)
    {
        Tweens.Kill(background);
        background.LocalScale = Vector3.One;
        background.TweenPunchScale(new Vector3(strength, strength, 0), seconds, vibrations: 0, elasticity: 0);
    }

    void StartAnimation()
    {
        Destroy(animatedView);
        HideStaticEmoji();
        animatedView = emoji!.emojiTemplate.Instantiate(socket, isGrey: !Owned, ended: GoIdle);
    }

    void GoIdle()
    {
        if (animatedView.IsPresent())
            Tweens.Kill(animatedView.Transform);
        Destroy(animatedView);
        animatedView = null;
        ShowStaticEmoji();
        status = Owned ? EmojiStatus.IDLE : EmojiStatus.DISABLED;
    }
}
