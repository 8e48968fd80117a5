namespace Zivazo;

/// <summary>Stacks the sprites of its children upwards from the first.</summary>
public sealed class WindowsFitter : Component
{
    /// <summary>Stacks them anew in each frame.</summary>
    public bool refresh;

    /// <summary>The gap between two.</summary>
    public float yDelta;

    Transform[] children = [];

    public void Refresh()
    {
        var y = 0f;
        for (var i = 0; i < children.Length; i++)
        {
            if (i > 0)
                y += yDelta + (HeightOf(children[i - 1]) + HeightOf(children[i])) / 2;
            children[i].LocalPosition = children[i].LocalPosition with { Y = y };
        }
    }

    protected override void OnEnable() => children = [.. Transform.Children];

    protected override void OnUpdate()
    {
        if (refresh)
            Refresh();
    }

    static float HeightOf(Transform child) =>
        (child.GetComponent<SpriteRenderer>()?.LocalBounds.Height ?? 0) * MathF.Abs(child.LocalScale.Y);
}
