namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>Elements side by side at their preferred widths, centred together.</summary>
    public static Element Row(float gap, params Element[] children) => Line<HorizontalLayoutGroup>("Row", gap, false, children);

    /// <summary>Elements side by side that share the width; give one a <c>Layout(flexibleWidth: 2)</c> for a larger share.</summary>
    public static Element WideRow(float gap, params Element[] children) => Line<HorizontalLayoutGroup>("Row", gap, true, children);

    /// <summary>Elements one below the other, each as wide as the column, at their preferred heights.</summary>
    public static Element Column(float gap, params Element[] children) => Line<VerticalLayoutGroup>("Column", gap, false, children);

    static Element Line<T>(string name, float gap, bool shared, Element[] children)
        where T : HorizontalOrVerticalLayoutGroup, new() => parent =>
    {
        var line = SceneObject.Rect(name, parent);
        line.RectTransform!.Stretch();
        var vertical = typeof(T) == typeof(VerticalLayoutGroup);
        line.AddComponent<T>(group =>
        {
            group.Spacing = gap;
            group.ChildAlignment = ChildAlignment.MiddleCenter;
            group.ChildControlWidth = true;
            group.ChildControlHeight = true;
            group.ChildForceExpandWidth = vertical || shared;
            group.ChildForceExpandHeight = !vertical && shared;
        });
        line.Transform.Build(children);
        return line;
    };
}
