namespace Harbinet.Engine;

// Implement these on a component to hear of input. An event goes to the front-most object that was hit or, when that
// has no handler for it, to the nearest object above it that has one.

public interface IPointerEnterHandler { void OnPointerEnter(PointerEvent e); }

public interface IPointerExitHandler { void OnPointerExit(PointerEvent e); }

public interface IPointerDownHandler { void OnPointerDown(PointerEvent e); }

/// <summary>Goes to the object that took the press, wherever the release happens.</summary>
public interface IPointerUpHandler { void OnPointerUp(PointerEvent e); }

public interface IPointerClickHandler { void OnPointerClick(PointerEvent e); }

/// <summary>A press on something that can be dragged, before it is known whether it will be.</summary>
public interface IPotentialDragHandler { void OnPotentialDrag(PointerEvent e); }

public interface IBeginDragHandler { void OnBeginDrag(PointerEvent e); }

/// <summary>Only an object with this handler can be dragged.</summary>
public interface IDragHandler { void OnDrag(PointerEvent e); }

public interface IEndDragHandler { void OnEndDrag(PointerEvent e); }

public interface IScrollHandler { void OnScroll(PointerEvent e); }

/// <summary>Enter, while the object is selected.</summary>
public interface ISubmitHandler { void OnSubmit(); }

/// <summary>Escape, while the object is selected. It then is no request to go back.</summary>
public interface ICancelHandler { void OnCancel(); }

public interface ISelectHandler { void OnSelect(); }

public interface IDeselectHandler { void OnDeselect(); }

/// <summary>Keys and text, while the object is selected.</summary>
public interface IKeyHandler
{
    /// <summary>True when the key has been dealt with.</summary>
    bool OnKey(Key key);

    void OnText(string text);
}
