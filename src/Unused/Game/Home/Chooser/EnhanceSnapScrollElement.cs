using com.Harbinet.Layout;

namespace Harbinet.Home;

/// <summary>An element of the chooser's row that knows the row and its layout.</summary>
public sealed class EnhanceSnapScrollElement : Component
{
    public SnappedScroll? Scroll => field.OrNull() ?? (field = GetComponentInParent<SnappedScroll>());

    public LayoutGroup? Layout => field.OrNull() ?? (field = Scroll?.GetComponentInChildren<LayoutGroup>());
}
