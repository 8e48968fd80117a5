namespace Harbinet.Collections;

/// <summary>Tells which albums the stickers of a table belong to.</summary>
public sealed class CollectiblesByDivisionPopupController : PopupSceneController
{
    public const string SceneName = "StickersByDivisionPopup";
    public const string SUBTITLE = "collection_popup_subtitle";

    /// <summary>What a victory brings.</summary>
    const int Fewest = 0, Most = 3;

    public Transform shieldSocket = null!, stickerCollectionContent = null!;
    public TextLabel stickerCollectionSubtitle = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is GameTableCombinationDataContext { Table: { } table })
            shieldSocket.Build(TableHeader.Of(table));
        var winnable = ServiceLocator.CollectiblesDataGetter.GetWinnableCollections();
        if (winnable.Count == 0)
            ServiceLocator.NavigationSystem.NavigateBackImmediate();
        stickerCollectionSubtitle.Text = SUBTITLE.GetLocalization(Fewest, Most);
        foreach (var album in winnable)
            CollectiblesCollectionSoftTemplate.Build(180).Layout(180, 228)(stickerCollectionContent)
                .GetComponent<CollectiblesCollectionSoftTemplate>()!.Fill(album, hideRightCorner: true, showName: true);
    }
}

[Scene(CollectiblesByDivisionPopupController.SceneName)]
sealed class CollectiblesByDivisionScene : PopupScene<CollectiblesByDivisionPopupController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(760);

    protected override Element Content(CollectiblesByDivisionPopupController popup) =>
        PopupPanel("collection_popup_title".GetLocalization(), popup.Close, false,
            Area().Size(170, 170).At(new Vector2(0, 1), 140, -180).Do(built => popup.shieldSocket = built.Transform),
            Text("", 34, Theme.Muted, align: TextAlignment.MiddleLeft, wrap: true).Fill(250, 500, 60, 110)
                .Out<TextLabel>(text => popup.stickerCollectionSubtitle = text),
            Well(Row(70).Fill(16, 70, 16, 16).Do(built => popup.stickerCollectionContent = built.Transform))
                .Fill(Theme.PanelPadding, 50, Theme.PanelPadding, 280));
}
