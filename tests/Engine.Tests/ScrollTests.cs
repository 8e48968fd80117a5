using System.Numerics;

namespace Harbinet.Tests;

public sealed class ScrollTests : IDisposable
{
    readonly ScrollRect scroll;
    readonly RectTransform content;
    readonly PointerEvent pointer = new();

    /// <summary>A window of 200 x 300 with content of 200 x 1000 that hangs from its top.</summary>
    public ScrollTests()
    {
        World.Reset();
        var view = SceneObject.Rect("view");
        view.RectTransform!.SetSize(new Vector2(200, 300));
        content = SceneObject.Rect("content", view.Transform).RectTransform!;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        content.SizeDelta = new Vector2(0, 1000);
        content.AnchoredPosition = Vector2.Zero;
        scroll = view.AddComponent<ScrollRect>();
        (scroll.Content, scroll.Horizontal) = (content, false);
        World.Run(0.05);
    }

    public void Dispose() => World.Reset();

    void Drag(float by, int frames)
    {
        pointer.Position = Vector2.Zero;
        scroll.OnPotentialDrag(pointer);
        scroll.OnBeginDrag(pointer);
        for (var i = 1; i <= frames; i++)
        {
            pointer.Position = new Vector2(50, by * i / frames);
            scroll.OnDrag(pointer);
            World.Run(1 / 60.0);
        }
    }

    [Fact]
    public void AThrownListGlidesOnUntilItIsPlaced()
    {
        Drag(100, frames: 10);
        Assert.Equal(new Vector2(0, 100), content.AnchoredPosition);
        scroll.OnEndDrag(pointer);
        World.Run(0.1);
        Assert.InRange(content.AnchoredPosition.Y, 120, 170);
        Assert.True(scroll.Velocity.Y > 100, $"It glides with {scroll.Velocity.Y}.");

        scroll.VerticalNormalizedPosition = 0.5f;
        World.Run(0.5);
        Assert.Equal(350, content.AnchoredPosition.Y, 0.01);
        Assert.Equal(0.5f, scroll.VerticalNormalizedPosition, 0.001);
    }

    [Theory]
    [InlineData(MovementType.Elastic, -120, -65, 0)]
    [InlineData(MovementType.Clamped, -120, 0, 0)]
    [InlineData(MovementType.Unrestricted, -120, -120, -120)]
    [InlineData(MovementType.Elastic, 900, 745, 700)]
    public void AnEdgeHoldsAsItsMovementTypeSays(MovementType type, float drag, float held, float rest)
    {
        scroll.MovementType = type;
        scroll.Inertia = false;
        Drag(drag, frames: 5);
        Assert.InRange(content.AnchoredPosition.Y, held - 40, held + 40);
        scroll.OnEndDrag(pointer);
        World.Run(1.5);
        Assert.Equal(rest, content.AnchoredPosition.Y, 0.2);
    }

    [Fact]
    public void ATurnedWindowShowsTheSamePartOfTheList()
    {
        Turn(400);
        Turn(300);
        Assert.Equal(0, content.AnchoredPosition.Y);
        scroll.VerticalNormalizedPosition = 0.25f;
        World.Run(0.05);
        foreach (var height in (float[])[500, 1200, 300])
            Turn(height);
        Assert.Equal(0.75f * 700, content.AnchoredPosition.Y, 0.1);

        Turn(1200);
        scroll.VerticalNormalizedPosition = 0.5f;
        Turn(300);
        Assert.Equal(350, content.AnchoredPosition.Y, 0.1);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.2)]
    public void WhatAListWasBroughtToIsInSightInATurnedWindowUntilThePlayerScrolls(double seconds)
    {
        Turn(1200);
        // A row in the middle of the window, 600 from the top.
        scroll.BringTo(() => 1 - (600 - scroll.RectTransform.Height / 2) / (content.Height - scroll.RectTransform.Height), seconds);
        World.Run(0.3);
        Turn(300);
        Assert.Equal(450, content.AnchoredPosition.Y, 0.1);
        // A list may grow a little later than its window.
        scroll.RectTransform.SetSize(new Vector2(200, 500));
        Screen.Resize(400, 500);
        World.Run(1 / 60.0);
        content.SizeDelta = new Vector2(0, 1500);
        World.Run(0.05);
        Assert.Equal(350, content.AnchoredPosition.Y, 0.1);

        pointer.Scroll = new Vector2(0, 100);
        scroll.OnScroll(pointer);
        World.Run(1);
        Turn(501);
        Assert.InRange(content.AnchoredPosition.Y, 249, 251);
    }

    /// <summary>The list mustn't jump to the end of the way for a moment, and set out only then.</summary>
    [Fact]
    public void ANewOrTurnedWindowLeavesTheWayToAPlaceAsItIs()
    {
        scroll.VerticalNormalizedPosition = 1;
        scroll.BringTo(static () => 0, seconds: 1);
        var place = 0f;
        for (var frame = 0; frame < 55; frame++)
        {
            if (frame == 20)
                Screen.Resize(400, 333);
            World.Run(1 / 60.0);
            Assert.InRange(content.AnchoredPosition.Y - place, 0, 40);
            place = content.AnchoredPosition.Y;
        }
    }

    [Fact]
    public void AListThatMovesByItselfLetsThePlayerScroll()
    {
        scroll.TweenVerticalNormalizedPosition(0, 1);
        World.Run(0.5);
        var place = content.AnchoredPosition.Y;
        pointer.Scroll = new Vector2(0, 100);
        scroll.OnScroll(pointer);
        World.Run(1);
        Assert.Equal(place - 100, content.AnchoredPosition.Y, 0.1);
    }

    void Turn(float height)
    {
        scroll.RectTransform.SetSize(new Vector2(200, height));
        Screen.Resize(400, (int)height);
        World.Run(0.05);
    }

    [Fact]
    public void TheWheelStopsAtTheEdges()
    {
        var told = new List<float>();
        scroll.OnValueChanged.AddListener(place => told.Add(place.Y));
        pointer.Scroll = new Vector2(0, -150);
        scroll.OnScroll(pointer);
        World.Run(1);
        Assert.Equal(150, content.AnchoredPosition.Y, 0.1);
        Assert.Equal(told.OrderDescending(), told);

        pointer.Scroll = new Vector2(0, -5000);
        scroll.OnScroll(pointer);
        World.Run(1);
        Assert.Equal(700, content.AnchoredPosition.Y, 0.1);
        Assert.Equal(0, told[^1], 0.001);
    }

    sealed class Rows : IRecyclingListDelegate
    {
        public int Count = 10_000;
        static readonly Element Template = static parent =>
        {
            var row = SceneObject.Rect("row", parent);
            row.AddComponent<RecyclingCell>();
            return row;
        };

        public int GetCellCount(RecyclingList list) => Count;
        public float GetCellSize(RecyclingList list, int dataIndex) => dataIndex % 2 == 0 ? 40 : 60;
        public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
        {
            var cell = list.GetCell<RecyclingCell>(Template);
            cell.Name = $"row {dataIndex}";
            return cell;
        }
    }

    [Fact]
    public void TenThousandRowsNeedAHandfulOfCells()
    {
        var rows = new Rows();
        var list = scroll.SceneObject.AddComponent<RecyclingList>(own => (own.Spacing, own.Padding) = (10, new Padding(0, 0, 5, 5)));
        list.Delegate = rows;
        World.Run(0.05);
        Assert.Equal(10_000 * 60 - 10 + 10, scroll.Content!.Height);
        Assert.Equal(["row 0", "row 1", "row 2", "row 3", "row 4", "row 5"], list.ActiveCells.Select(cell => cell.Name));

        pointer.Scroll = new Vector2(0, -700);
        for (var i = 0; i < 40; i++)
        {
            scroll.OnScroll(pointer);
            World.Run(0.05);
            Assert.InRange(list.ActiveCells.Count, 5, 7);
        }

        // Each row lies where it belongs, whatever cell shows it.
        World.Run(1);
        Assert.Equal(28_000, list.ScrollPosition, 0.5);
        foreach (var cell in list.ActiveCells)
            Assert.Equal(5 + cell.DataIndex / 2 * 120 + cell.DataIndex % 2 * 50, TopOf(cell), 0.5);
        Assert.InRange(scroll.SceneObject.GetComponentsInChildren<RecyclingCell>(includeInactive: true).Length, 5, 10);

        list.JumpToDataIndex(9_999, viewOffset: 1, cellOffset: 1, seconds: 0.5);
        World.Run(0.6);
        Assert.Equal(9_999, list.ActiveCells[^1].DataIndex);
        Assert.Equal(list.ScrollSize - 5, list.ScrollPosition, 0.5);

        rows.Count = 3;
        list.ReloadData();
        World.Run(0.05);
        Assert.Equal(["row 0", "row 1", "row 2"], list.ActiveCells.Select(cell => cell.Name));
        Assert.Equal(0, list.ScrollPosition);
    }

    float TopOf(RecyclingCell cell) =>
        -cell.RectTransform.AnchoredPosition.Y - (1 - cell.RectTransform.Pivot.Y) * cell.RectTransform.Height;
}
