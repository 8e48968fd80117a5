namespace Harbinet.TweenLibrary;

/// <summary>Finds tween components by their ids.</summary>
public sealed class UITweenAdapter : Component
{
    public List<IUITween> allTweens = [];

    public IUITween? GetTweenByID(string id) => allTweens.Find(tween => tween.TweenId == id);

    public void ForcePlayTween(string id) => GetTweenByID(id)?.ForcePlaySequence();

    public void ForceKillTween(string id) => GetTweenByID(id)?.ForceKillSequence();

    public void ForceKillAllTweens()
    {
        foreach (var tween in allTweens)
            tween.ForceKillSequence();
    }
}

/// <summary>A button that grows when it appears and gives way when it is clicked. Its tweens wait to be asked.</summary>
public sealed class UITweenButton : Component
{
    public Button button = null!;
    public bool animateOnShow = true;
    public bool animateOnClick = true;
    public bool disableButtonOnClick;
    public UITweenScale uiTweenButtonScale = null!;
    public UITweenPunchScale uiTweenButtonPunchScale = null!;

    Task appearance = Task.CompletedTask;

    /// <summary>Usable again, and shown anew.</summary>
    public void ResetButton()
    {
        button.Interactable = true;
        Appear();
    }

    protected override void OnEnable()
    {
        button.OnClick.AddListener(AnimateOnClick);
        Appear();
    }

    protected override void OnDisable() => button.OrNull()?.OnClick.RemoveListener(AnimateOnClick);

    void Appear()
    {
        if (!animateOnShow)
            return;
        uiTweenButtonPunchScale.ForceKillSequence();
        RectTransform.LocalScale = Vector3.Zero;
        appearance = uiTweenButtonScale.ForcePlaySequence();
    }

    void AnimateOnClick()
    {
        if (!animateOnClick)
            return;
        if (disableButtonOnClick)
            button.Interactable = false;
        // While it still grows, a punch would swing back to the half-grown size.
        if (appearance.IsCompleted)
            uiTweenButtonPunchScale.ForcePlaySequence();
    }
}
