namespace Zivazo.StoreV2;

/// <summary>Lets the store's sections appear one after the other, and scrolls to one.</summary>
public sealed class StoreSectionReceiverV3 : Component
{
    const float ScrollSeconds = 0.75f;

    readonly List<(SectionType Type, SceneObject Section)> _sections = [];

    public ScrollRect scrollRect = null!;
    public float showDuration = 0.4f;
    public float fadeDuration = 0.6f;
    public float showDelay = 0.1f;
    public float initialDelay = 0.1f;

    public bool IsEmpty => _sections.Count == 0;

    public void AddSection(SectionType type, SceneObject section, int index, Action? appeared = null)
    {
        _sections.Add((type, section));
        var (group, delay) = (section.GetOrAdd<CanvasGroup>(), showDelay * index + initialDelay);
        // It takes no pointer meanwhile; buttons that weren't interactable would fade in grey.
        (group.Alpha, group.BlocksRaycasts) = (0, false);
        group.TweenFade(1, fadeDuration).SetDelay(delay).OnComplete(() =>
        {
            group.BlocksRaycasts = true;
            appeared?.Invoke();
        });
        Tweens.Kill(section.Transform);
        section.Transform.TweenPunchScale(new Vector3(0.04f), showDuration, vibrations: 0, elasticity: 0)
            .SetEase(Ease.InOutQuad).SetDelay(delay);
    }

    public void Clear() => _sections.Clear();

    /// <summary>Brings the first of that type to the middle; goes to the top when the list has none.</summary>
    public void ScrollToSection(SectionType type)
    {
        var content = scrollRect.Content!;
        LayoutRebuilder.ForceRebuildImmediate(content);
        Tweens.Kill(scrollRect);
        scrollRect.BringTo(Place, ScrollSeconds)?.SetEase(Ease.OutQuad);

        float Place()
        {
            var section = _sections.Find(entry => entry.Type == type && entry.Section.Transform.Parent == content).Section;
            var (middle, view) = (MathF.Abs(section?.RectTransform!.AnchoredPosition.Y ?? 0), scrollRect.RectTransform.Height);
            return 1 - Math.Clamp((middle - view / 2) / MathF.Max(1, content.Height - view), 0, 1);
        }
    }
}
