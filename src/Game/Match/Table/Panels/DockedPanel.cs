namespace ZivazoV2;

/// <summary>A panel on the table just above the local hand, so that the player sees the cards while deciding.</summary>
public abstract class DockedPanel : TablePanel
{
    public override void Close()
    {
        if (!IsOpen)
            return;
        var leaving = Release()!;
        leaving.Name = "leaving";
        var panel = leaving.GetComponent<UIGamePanel>()!;
        panel.canvasGroup.Interactable = panel.canvasGroup.BlocksRaycasts = false;
        panel.Exit(onExitCompleted: () => Destroy(leaving));
        Table.MakeRoomForPanel(0);
    }

    protected void Open(string name, float height, string title, Element content) =>
        Open(name, height, Area(content, Ribbon(title, size: 42).Size(600, 104).At(new Vector2(0.5f, 1))));

    /// <param name="headroom">Kept free above a panel whose content reaches into its upper corners.</param>
    protected void Open(string name, float height, Element content, float headroom = 0)
    {
        Close();
        Table.MakeRoomForPanel(height + headroom);
        SceneObject paper = null!;
        var open = Open(Area(PaperPanel(content).Do(built => paper = built)).Size(1008, height).Named(name)
            .With<PanelPlace>(place => place.Table = Table), Table.Bids);
        // The call to the player is its sound.
        open.AddComponent<UIGamePanel>(panel =>
        {
            panel.canvasObject = open;
            panel.contentTransform = paper.RectTransform!;
            panel.canvasGroup = open.AddComponent<CanvasGroup>();
            panel.playEnterSound = panel.playExitSound = false;
        }).Enter();
    }
}
