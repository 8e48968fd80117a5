namespace Harbinet.Social;

/// <summary>
/// A page with a list of rows of several kinds. Build the list with <see cref="RowList"/>; in <see cref="Load"/> fill
/// <see cref="scrollDataList"/> and call <see cref="SetupScroll"/>.
/// </summary>
public abstract class BaseTabController : Component, IRecyclingListDelegate
{
    /// <param name="ClassDataName">The short name of the class of the rows that the template shows.</param>
    public readonly record struct TemplateData(Element Template, string ClassDataName);

    /// <param name="Fallback">Shown when the key has no text.</param>
    public readonly record struct LocalizationData(string Key, string Fallback = "");

    public List<TemplateData> templates = [];
    public RecyclingList recyclingList = null!;

    /// <summary>The list has been built.</summary>
    protected bool initialized;

    protected List<BaseScrollData> scrollDataList = [];

    public IReadOnlyList<BaseScrollData> Rows => scrollDataList;

    public virtual int GetCellCount(RecyclingList list) => scrollDataList.Count;

    /// <summary>The height of the row's template, whatever the row says.</summary>
    public virtual float GetCellSize(RecyclingList list, int dataIndex) =>
        TemplateOf(dataIndex) is { } template ? list.AnyCell<BaseScrollViewCell>(template).PreferredHeight : 0;

    public virtual RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        var cell = list.GetCell<BaseScrollViewCell>(TemplateOf(dataIndex) ?? throw new InvalidOperationException(
            $"{GetType().Name} has no template for {scrollDataList[dataIndex].GetType().Name}."));
        cell.SetData(scrollDataList[dataIndex]);
        return cell;
    }

    /// <summary>Builds the rows anew.</summary>
    public abstract Task Load();

    /// <summary>The list's element, with the cell for each kind of rows.</summary>
    public Element RowList(params (Type Row, Element Cell)[] kinds)
    {
        templates = [.. kinds.Select(static kind => new TemplateData(kind.Cell, kind.Row.Name))];
        return Area(ScrollView(Axis.Vertical, 0).With<RecyclingList>(list => (recyclingList, list.Spacing) = (list, Theme.ButtonGap))
            .WithScrollbar(isInMargin: true));
    }

    protected override void OnEnable() => Load().Forget();

    protected void SetupScroll() => recyclingList.Delegate = this;

    Element? TemplateOf(int dataIndex)
    {
        var name = scrollDataList[dataIndex].GetType().Name;
        foreach (var template in templates)
            if (template.ClassDataName == name)
                return template.Template;
        return null;
    }
}
