namespace Harbinet.Engine;

/// <summary>Draws in the world, sorted by layer and order with everything else, outside the canvases' own order.</summary>
public abstract class Renderer : Component
{
    internal LastPlace Place;
    MaterialPropertyBlock? block;
    string sortingLayerName = SortingLayer.Default;
    int sortingOrder;
    Material? sharedMaterial;

    public string SortingLayerName
    {
        get => sortingLayerName;
        set
        {
            if (Set(ref sortingLayerName, value))
                World.OrderChanged();
        }
    }

    /// <summary>The layer's place in the project's list.</summary>
    public int SortingLayerId
    {
        get => SortingLayer.IndexOf(sortingLayerName);
        set => SortingLayerName = SortingLayer.NameOf(value);
    }

    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            if (Set(ref sortingOrder, value))
                World.OrderChanged();
        }
    }

    public Material? SharedMaterial
    {
        get => sharedMaterial;
        set
        {
            sharedMaterial = value;
            World.NeedsDrawing();
        }
    }

    /// <summary>Copies the renderer's own values into <paramref name="into"/>.</summary>
    public void GetPropertyBlock(MaterialPropertyBlock into)
    {
        if (block is null)
            into.Clear();
        else
            into.Take(block);
    }

    public void SetPropertyBlock(MaterialPropertyBlock? values)
    {
        if (values is null)
            block = null;
        else
            (block ??= new MaterialPropertyBlock()).Take(values);
        World.NeedsDrawing();
    }

    internal MaterialPropertyBlock? Block => block;

    /// <summary>What is drawn, in local units; empty when there is nothing to draw.</summary>
    public abstract Rect LocalBounds { get; }

    /// <summary>Draws in local units, y up.</summary>
    protected internal abstract void Draw(DrawContext context);

    protected override void OnSettingChanged() => World.NeedsDrawing();
}
