using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;

namespace Harbinet.NewHome;

/// <summary>
/// The tables side by side, the chosen one in front. Drag, wheel, a click on a table at the side, or the arrow keys bring
/// another to the middle.
/// </summary>
sealed class TableCarousel : WindowFollower, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    readonly List<RectTransform> cards = [];
    readonly List<TableCardLook> looks = [];
    [NotCopied] Tween? motion;
    float position;
    float grip;

    public event Action<int>? Chosen;

    public int Current { get; private set; }

    float Step => ScreenShape.IsLandscape ? 566 : 640;

    /// <summary>Replaces the tables; the same place stays in front.</summary>
    public void Show(IEnumerable<Element> tables)
    {
        foreach (var card in cards)
            Destroy(card.SceneObject);
        cards.Clear();
        looks.Clear();
        foreach (var table in tables)
        {
            var index = cards.Count;
            var card = table(Transform);
            looks.Add(card.GetComponent<TableCardLook>()!);
            card.AddComponent<SideTable>(side => side.Pressed = () => GoTo(index));
            cards.Add(card.RectTransform!);
        }

        GoTo(Math.Clamp(Current, 0, cards.Count - 1), seconds: 0);
    }

    public void GoTo(int index, float seconds = 0.32f)
    {
        index = Math.Clamp(index, 0, cards.Count - 1);
        motion?.Kill();
        if (seconds == 0)
            Place(index);
        else
            motion = Tweens.To(() => position, Place, index, seconds).SetEase(Ease.OutCubic).SetTarget(this);
        if (index == Current)
            return;
        Current = index;
        Chosen?.Invoke(index);
    }

    public override void FindPlace() => Place(position);

    void Place(float at)
    {
        position = at;
        var front = -1;
        for (var i = 0; i < cards.Count; i++)
        {
            var away = i - at;
            var near = MathF.Min(1, MathF.Abs(away));
            var full = ScreenShape.IsLandscape ? 0.755f : 1;
            var scale = full * (1 - near * (ScreenShape.IsLandscape ? 0.125f : 0.18f));
            // Across all tables fit, and only come forward where they are.
            cards[i].AnchoredPosition = new Vector2((ScreenShape.IsLandscape ? i - (cards.Count - 1) / 2f : away) * Step, 0);
            cards[i].LocalScale = new Vector3(scale, scale, 1);
            looks[i].Show(near);
            if (near < 0.5f)
                front = i;
        }

        if (front >= 0)
            cards[front].SetAsLastSibling();
    }

    public void OnBeginDrag(PointerEvent e)
    {
        motion?.Kill();
        grip = position + Local(e) / Step;
    }

    public void OnDrag(PointerEvent e) => Place(Math.Clamp(grip - Local(e) / Step, -0.4f, cards.Count - 0.6f));

    public void OnEndDrag(PointerEvent e)
    {
        // A flick counts more than the way.
        var flick = e.Delta.X / Screen.Density;
        var target = MathF.Abs(flick) > 6 ? Current - MathF.Sign(flick) : (int)MathF.Round(position);
        GoTo(target);
    }

    public void OnScroll(PointerEvent e)
    {
        if (motion is { IsActive: true, IsComplete: false })
            return;
        GoTo(Current - MathF.Sign(e.Scroll.Y + e.Scroll.X));
    }

    float Local(PointerEvent e) => Transform.InverseTransformPoint(e.WorldPosition).X;

    /// <summary>Takes clicks on a table that is not in front.</summary>
    sealed class SideTable : Component, IPointerClickHandler
    {
        public Action Pressed { get; set; } = null!;

        public void OnPointerClick(PointerEvent e) => Pressed();
    }
}
