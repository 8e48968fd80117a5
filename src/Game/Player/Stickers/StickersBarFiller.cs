namespace Harbinet.Players;

/// <summary>Below the tables, the books of the sticker collections that can be won now. It fades while the tables are dragged.</summary>
public sealed class StickersBarFiller : Component
{
    const int Slots = 3;
    const float FadeSeconds = 0.25f;

    readonly List<Image> slots = [];
    CanvasGroup group = null!;
    GameTable? lastTable;

    public static Element Build() => Driven<StickersBarFiller>(static bar =>
        DarkPlate(Row(Theme.ButtonGap, [.. Enumerable.Repeat(Picture("albums/book").Size(66, 84).Out<Image>(bar.slots.Add), Slots)]))
            .Pressable(bar.OpenStickersPopup).With<CanvasGroup>(group => bar.group = group)).Size(290, 110);

    public void SnapStart(GameTable? table)
    {
        lastTable = table;
        var winnable = ServiceLocator.CollectiblesDataGetter.GetWinnableCollections();
        // They are won where coins are at stake.
        if (winnable.Count == 0 || table is { CoinCost: 0 })
        {
            Fade(0, seconds: 0);
            return;
        }

        Fade(1, FadeSeconds);
        foreach (var (index, slot) in slots.Index())
        {
            slot.SceneObject.SetActive(index < winnable.Count);
            slot.Sprite = winnable.ElementAtOrDefault(index)?.BookSprite;
        }
    }

    public void SnapEnd() => Fade(0, FadeSeconds);

    public void OpenStickersPopup() =>
        ServiceLocator.NavigationSystem.NavigateImmediate(
            CollectiblesByDivisionPopupController.SceneName, new GameTableCombinationDataContext { Table = lastTable });

    protected override void OnEnable()
    {
        Fade(0, seconds: 0);
        if (!ServiceLocator.CollectiblesDataGetter.HasData || !ServiceLocator.FeatureBlockModel.IsFeatureEnabled("superFun"))
            return;
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableCenteredEvent, OnCentered);
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableBeginDragEvent, SnapEnd);
    }

    void OnCentered(SceneObject card) => SnapStart(card.GetComponent<ChooseTableButtonController>()?.CurrentTable);

    void Fade(float alpha, float seconds)
    {
        Tweens.Kill(group);
        group.BlocksRaycasts = group.Interactable = alpha > 0;
        if (seconds > 0)
            group.TweenFade(alpha, seconds);
        else
            group.Alpha = alpha;
    }
}
