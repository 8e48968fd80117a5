namespace Zivazo;

/// <summary>A recycling list that uses the content and the layout group which its scroll view already has.</summary>
public sealed class CustomLayoutRecyclingList : RecyclingList
{
    /// <summary>Off, the cells have the sizes that their own content asks for.</summary>
    public bool useLayoutElements = true;

    protected override void SetUp()
    {
        var content = ScrollRect.Content
            ?? throw new InvalidOperationException($"The scroll view of '{Name}' has no content for the list.");
        var group = content.GetComponent<HorizontalOrVerticalLayoutGroup>()
            ?? throw new InvalidOperationException($"'{content.Name}' needs a layout group for the list '{Name}'.");
        UseContainer(content, group);
    }

    protected override void SizeCell(RecyclingCell cell, float size)
    {
        if (useLayoutElements)
            base.SizeCell(cell, size);
    }
}
