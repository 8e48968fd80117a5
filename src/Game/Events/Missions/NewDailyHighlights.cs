namespace Harbinet.DailyMissionsV2;

/// <summary>The popup with a new daily prize shows.</summary>
public sealed class NewDailyPrizePopupEvent : BaseScriptableEvent;

/// <summary>The popup with new daily missions shows.</summary>
public sealed class NewDailyMissionPopupEvent : BaseScriptableEvent;

/// <summary>How far a button stands out over the dimmed screen.</summary>
static class Highlight
{
    const int Order = 20;

    public static void Lift(ObjectEnhancer enhancer, Component button) =>
        enhancer.Enhance(button.SceneObject, Order, SortingLayer.IndexOf(SharedParts.PopupLayer));
}

/// <summary>Lifts its button out of the dimmed screen when there is a new daily prize, until the button is pressed.</summary>
public sealed class NewDailyPrizePopupEventListener : Component
{
    public NewDailyPrizePopupEvent newDailyPrizePopupEvent = null!;
    public ObjectEnhancer objectEnhancer = null!;
    public Button button = null!;

    public void OnShowButton()
    {
        Highlight.Lift(objectEnhancer, this);
        button.OnClick.AddListener(UnenancheButton);
    }

    public void UnenancheButton()
    {
        objectEnhancer.Unenhance(SceneObject);
        button.OnClick.RemoveListener(UnenancheButton);
    }

    protected override void OnEnable() => ListenWhileEnabled(newDailyPrizePopupEvent, OnShowButton);
}

/// <summary>Several buttons may be lifted for new missions. A press on one puts them all back.</summary>
public sealed class NewDailyMissionPopupEventListener : Component
{
    public NewDailyMissionPopupEvent newDailyMissionPopupEvent = null!;
    public ObjectEnhancer objectEnhancer = null!;
    public Button button = null!;

    static event Action? ButtonEnanchedClicked;

    public void OnShowButton()
    {
        Highlight.Lift(objectEnhancer, this);
        button.OnClick.AddListener(UnenancheAllButtons);
    }

    public void UnenancheButton()
    {
        objectEnhancer.Unenhance(SceneObject);
        button.OnClick.RemoveListener(UnenancheAllButtons);
    }

    public void UnenancheAllButtons() => ButtonEnanchedClicked?.Invoke();

    protected override void OnEnable()
    {
        ListenWhileEnabled(newDailyMissionPopupEvent, OnShowButton);
        ButtonEnanchedClicked += UnenancheButton;
    }

    protected override void OnDisable() => ButtonEnanchedClicked -= UnenancheButton;
}
