using System.Collections;

namespace ZivazoV2;

/// <summary>Big news in the middle of the table: a ribbon that flies in, stays a moment and fades.</summary>
public sealed class Announcer : Component
{
    public TableView Table { get; set; } = null!;

    public IEnumerator Announce(string text, bool ours, string? icon = null, float seconds = 1.3f)
    {
        var place = Table.Layout.TrickMiddle + new Vector2(0, 40);
        var ribbon = Area(
                Around("ui/glow").Size(900, 500).Hidden(!ours),
                Ribbon(text, defeat: !ours, size: 60).Size(760, 140),
                icon is null ? Area() : Icon(icon, 170).At(new Vector2(0.5f, 0.5f), 0, 130))
            .Size(760, 140).Named("announcement")(Table.Overlay);
        ribbon.RectTransform!.AnchoredPosition = place;
        return ShowBriefly(ribbon, seconds);
    }

    /// <summary>Lets something on the table pop up, stay a moment and fade. Then it is gone, also when it is stopped before.</summary>
    public static IEnumerator ShowBriefly(SceneObject shown, float seconds)
    {
        var group = shown.AddComponent<CanvasGroup>(it => it.BlocksRaycasts = false);
        try
        {
            shown.Transform.LocalScale = new Vector3(0.4f, 0.4f, 1);
            shown.Transform.TweenScale(Vector3.One, 0.28f).SetEase(Ease.OutBack);
            yield return new WaitForSeconds(seconds);
            yield return group.TweenFade(0, 0.2f);
        }
        finally
        {
            Destroy(shown);
        }
    }
}
