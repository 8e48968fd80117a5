/*
 * Carries a LayoutElement's settings from the reference of an orientation to the live element. One
 * class does so on top of the rectangle copy it inherits, the other for the settings alone, with
 * references it creates itself. Both go through TakeSizes.
 */
namespace Harbinet.FoundationEngine;

/// <summary>
/// Also takes over the sizes that the reference asks of the layout; a reference without such sizes changes nothing at all.
/// </summary>
public class DualLayoutElement : DualRectTransform
{
    protected override void ApplyOrientation(RectTransform? target, RectTransform? reference)
    {
        if (target.OrNull()?.GetComponent<LayoutElement>() is not { } own
            || reference.OrNull()?.GetComponent<LayoutElement>() is not { } wanted)
            return;
        // Must come before the base call, which ends in a forced layout rebuild that should
        // already see the new sizes.
        own.TakeSizes(wanted);
        base.ApplyOrientation(target, reference);
    }
}

/// <summary>Takes over the sizes that are asked of the layout and leaves the rectangle alone.</summary>
public class DualLayoutElementValues : OrientationListener<LayoutElement>
{
    LayoutElement? target;

    /// <summary>
    /// Looked up on first use and then kept; while none is found, the lookup is repeated.
    /// </summary>
    public override LayoutElement? Target => target ??= GetComponent<LayoutElement>();

    protected override void ApplyOrientation(LayoutElement? target, LayoutElement? reference)
    {
        if (!target.IsPresent() || !reference.IsPresent())
            return;
        target.TakeSizes(reference);
        LayoutRebuilder.ForceRebuildImmediate(target.RectTransform);
        // Raised for components that watch this flag, as MaxSize does.
        target.Transform.HasChanged = true;
    }

    public override void Initialize()
    {
        portrait = portrait.OrNull() ?? Reference($"{Name} LE_P", 1);
        landscape = landscape.OrNull() ?? Reference($"{Name} LE_L", 2);
    }

    LayoutElement Reference(string name, int placesBehind)
    {
        var holder = FindOrCreateReference(name, placesBehind).SceneObject;
        // An element that is already there keeps its values, so initializing again doesn't
        // overwrite them; only a fresh one starts from the target's.
        if (holder.GetComponent<LayoutElement>() is { } known)
            return known;
        var reference = holder.AddComponent<LayoutElement>();
        if (Target is { } own)
            reference.TakeSizes(own);
        return reference;
    }
}

static class LayoutElementExtension
{
    public static void TakeSizes(this LayoutElement target, LayoutElement reference)
    {
        target.IgnoreLayout = reference.IgnoreLayout;
        target.MinWidth = reference.MinWidth;
        target.MinHeight = reference.MinHeight;
        target.PreferredWidth = reference.PreferredWidth;
        target.PreferredHeight = reference.PreferredHeight;
        target.FlexibleWidth = reference.FlexibleWidth;
        target.FlexibleHeight = reference.FlexibleHeight;
    }
}
