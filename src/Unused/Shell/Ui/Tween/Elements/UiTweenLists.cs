using System.Collections;

namespace Harbinet.Scripts.UIElementTween;

/// <summary>Announces an element to whoever lets the elements of a list appear one after the other.</summary>
public sealed class UiAddition_Listable : Component
{
    public static event Action<ListableArgs>? onTweenSubscribed;

    public string listName = "";
    public ITweenListable? listableComponent;

    public ITweenListable? ListableComponent => listableComponent ?? GetComponent<ITweenListable>();

    protected override void OnStart()
    {
        if (ListableComponent is { } element)
            onTweenSubscribed?.Invoke(new ListableArgs(element, listName));
    }
}

public sealed class UiAdditionListener_Listable : Component
{
    public UiTweenParameters uiTweenParameters = UiTweenParameters.Default;

    Dictionary<string, List<ITweenListable>> tweenLists = [];

    public void SubscribeListable(ListableArgs args)
    {
        if (!tweenLists.TryGetValue(args.listName, out var list))
            tweenLists.Add(args.listName, list = []);
        list.Add(args.elem);
    }

    /// <summary>From top to bottom, and from left to right.</summary>
    public void StartListableTweens(string listName)
    {
        if (tweenLists.TryGetValue(listName, out var list))
            StartRoutine(PlayInTurn([.. list.Where(IsThere)
                .OrderByDescending(static element => element.YPosition).ThenBy(static element => element.XPosition)]));
    }

    protected override void OnEnable() => UiAddition_Listable.onTweenSubscribed += SubscribeListable;

    protected override void OnDisable() => UiAddition_Listable.onTweenSubscribed -= SubscribeListable;

    IEnumerator PlayInTurn(List<ITweenListable> elements)
    {
        foreach (var element in elements)
        {
            // Meanwhile the screen may have lost some.
            if (!IsThere(element))
                continue;
            element.ExecuteTween(new TweenArgs(element.ListableAction));
            yield return new WaitForSeconds(uiTweenParameters.ListElementDelay);
        }
    }

    static bool IsThere(ITweenListable element) => element is not Component { IsDestroyed: true };
}
