namespace Zivazo;

/// <summary>A switch whose handle slides, with its state in words.</summary>
public sealed class UIGameToggle : Component
{
    public string localizedOnKey = "";
    public string localizedOffKey = "";
    public TextLabel? localizedText;

    /// <summary>Anchored places of the handle.</summary>
    public float onHandlePosition;
    public float offHandlePosition;
    public RectTransform handle = null!;
    public Image handleImage = null!;
    public Sprite handleOnSprite = null!;
    public Sprite handleOffSprite = null!;
    public float animationDuration = 0.12f;
    public AnimationCurve animationCurve = AnimationCurve.Of(Ease.OutQuad);

    Action<bool>? onToggle;
    bool status;

    /// <summary>Each setting is told, whether it changes anything or not.</summary>
    public bool Status
    {
        get => status;
        set
        {
            status = value;
            MoveHandle(animationDuration);
            UpdateText();
            onToggle?.Invoke(value);
        }
    }

    /// <summary>Shows the first state at once and without a word.</summary>
    public void Init(Action<bool>? callback, bool initialState)
    {
        onToggle = callback;
        status = initialState;
        UpdateText();
        MoveHandle(0);
    }

    public void Toggle() => Status = !Status;

    void MoveHandle(float seconds)
    {
        handleImage.Sprite = status ? handleOnSprite : handleOffSprite;
        Tweens.Kill(handle);
        var place = status ? onHandlePosition : offHandlePosition;
        if (seconds == 0)
            handle.AnchoredPosition = handle.AnchoredPosition with { X = place };
        else
            handle.TweenAnchorPositionX(place, seconds).SetEase(animationCurve);
    }

    void UpdateText()
    {
        if (localizedText.IsPresent())
            localizedText.Text = (status ? localizedOnKey : localizedOffKey).GetLocalization();
    }
}
