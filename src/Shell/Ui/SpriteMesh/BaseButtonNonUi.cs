/// <summary>A button for pictures outside the canvas; the pointer reaches it through the colliders on and below its object.</summary>
public class BaseButtonNonUi : Component, IPointerClickHandler, IPointerShaper
{
    bool m_Interactable = true;
    SceneEvent m_OnClick = new();

    public virtual bool Interactable { get => m_Interactable; set => m_Interactable = value; }

    public SceneEvent onClick { get => m_OnClick; set => m_OnClick = value; }

    public PointerShape PointerShape => m_Interactable ? PointerShape.Hand : PointerShape.Arrow;

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (m_Interactable && e.Button == PointerButton.Left)
            m_OnClick.Invoke();
    }
}
