namespace Harbinet.Events;

/// <summary>A member's row in the clubs' war, over a picture of its own.</summary>
public sealed class ClubWarMemberViewCell : ChristmasReindeerMemberViewCell
{
    public Image? dataBackground;

    public static new Element Build() => Build<ClubWarMemberViewCell>().Do(static built =>
    {
        var row = built.GetComponent<ClubWarMemberViewCell>()!;
        row.dataBackground = Icon("icons/war-sword", 0).At(new Vector2(1, 0.5f), -250)(built.Transform).GetComponent<Image>();
    });

    protected override void OnStart()
    {
        if (dataBackground is not { Sprite: { } picture } ground)
            return;
        (ground.Color, ground.RectTransform.SizeDelta) = (Color.White, picture.Rect.Size);
    }
}
