namespace Harbinet.Emoji;

/// <summary>Marks an owned emoji of the grid, lets it move, and offers to use it.</summary>
public sealed class UseEmojiPopup : Component
{
    EmojiUI shown = null!;
    RectTransform balloon = null!;
    Action<EmojiUI>? use, preview;

    public static Element Build() => Driven<UseEmojiPopup>(static popup => Area(
        EmojiUI.Build("ui/well-chosen").Size(0, 0).Out<EmojiUI>(cell => popup.shown = cell),
        CellBalloon.Around(SunButton("emoji_use".GetLocalization(), popup.OnUsePressed, size: 38).Named("use"))
            .Out<RectTransform>(rect => popup.balloon = rect)))
        .Hidden();

    /// <summary>The button calls both, in this order, with the popup's own cell.</summary>
    public void Init(Action<EmojiUI> use, Action<EmojiUI> preview) => (this.use, this.preview) = (use, preview);

    public void ShowPopup(EmojiUI cell)
    {
        SceneObject.SetActive(true);
        shown.RectTransform.SizeDelta = cell.RectTransform.Size;
        shown.Transform.Position = cell.Transform.Position;
        shown.Fill(cell);
        shown.ChangeEmojiStatus(EmojiStatus.ACTIVE, punch: true);
        CellBalloon.PopUp(balloon, cell.RectTransform);
    }

    public void HidePopup() => SceneObject.SetActive(false);

    void OnUsePressed()
    {
        use?.Invoke(shown);
        preview?.Invoke(shown);
    }
}
