using System.Numerics;

namespace Harbinet.Engine;

/// <summary>What Enter does while nothing has the keyboard.</summary>
static class MainAction
{
    /// <summary>
    /// The main button that a click would reach, so never one behind a popup or outside a list's window. Of several, as on
    /// a row of cards, the one nearest to the middle.
    /// </summary>
    public static Button? Find()
    {
        var middle = new Vector2(Screen.Width, Screen.Height) / 2;
        return FrameRenderer.FrontToBack()
            .Select(static item => (Button: item.Component.GetComponentInParent<Selectable>() as Button, item.Camera))
            .Where(static found => found.Button is { IsMainAction: true, IsInteractable: true })
            .Distinct()
            .Select(static found => (found.Button, At: ScreenPointOf(found.Button!, found.Camera)))
            .OrderBy(found => Vector2.Distance(found.At, middle))
            .FirstOrDefault(static found =>
                IsOnScreen(found.At) && EventSystem.Raycast(found.At)?.GetComponentInParent<Selectable>() == found.Button)
            .Button;
    }

    static Vector2 ScreenPointOf(Button button, Camera? camera)
    {
        var world = button.Transform.TransformPoint(button.RectTransform.Rect.Center);
        return camera?.WorldToScreenPoint(new Vector3(world, 0)).AsVector2() ?? world;
    }

    static bool IsOnScreen(Vector2 point) => new Rect(0, 0, Screen.Width, Screen.Height).Contains(point);
}
