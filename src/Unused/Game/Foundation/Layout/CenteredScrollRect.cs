namespace Harbinet.FoundationEngine;

/// <summary>A scroll view whose content is never smaller than its window, so that a layout can centre few elements.</summary>
public class CenteredScrollRect : ScrollRect
{
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (Content is not { } content || Viewport is not { } viewport)
            return;
        var element = content.SceneObject.GetOrAddComponent<LayoutElement>();
        if (Vertical)
            element.MinHeight = viewport.Height - 2;
        if (Horizontal)
            element.MinWidth = viewport.Width - 2;
    }
}
