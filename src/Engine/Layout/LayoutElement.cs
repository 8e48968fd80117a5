namespace Harbinet.Engine;

/// <summary>Sizes for the layout that are set by hand. They win over those that a picture or text asks for.</summary>
public class LayoutElement : LayoutComponent, ILayoutElement
{
    bool ignoreLayout;
    float minWidth = -1, preferredWidth = -1, flexibleWidth = -1;
    float minHeight = -1, preferredHeight = -1, flexibleHeight = -1;
    int layoutPriority = 1;

    /// <summary>The group above leaves this object where it is.</summary>
    public virtual bool IgnoreLayout { get => ignoreLayout; set => Set(ref ignoreLayout, value); }

    public virtual float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public virtual float PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public virtual float FlexibleWidth { get => flexibleWidth; set => Set(ref flexibleWidth, value); }
    public virtual float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public virtual float PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }
    public virtual float FlexibleHeight { get => flexibleHeight; set => Set(ref flexibleHeight, value); }
    public virtual int LayoutPriority { get => layoutPriority; set => Set(ref layoutPriority, value); }

    protected internal override void OnParentChanged() => MarkForRebuild();
}
