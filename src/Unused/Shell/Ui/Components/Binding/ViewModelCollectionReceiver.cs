namespace Harbinet.MVVM;

/// <summary>Shows a list of records as children, one from the template for each. Spare children are hidden or destroyed.</summary>
public class ViewModelCollectionReceiver : BaseDataReceiver<List<SubViewModelData>>
{
    public Element childTemplate = null!;

    /// <summary>Spare children are destroyed instead of hidden.</summary>
    public bool destroyUnused;

    /// <summary>New children come before the others instead of after them.</summary>
    public bool reverseSiblings;

    List<SceneViewModelBehaviour>? children;

    public override void OnDataReceived(List<SubViewModelData>? value)
    {
        var records = value ?? [];
        children ??=
            [.. Transform.Children.Select(child => child.GetComponent<SceneViewModelBehaviour>()).OfType<SceneViewModelBehaviour>()];
        children.RemoveAll(child => !child.IsPresent());
        while (children.Count < records.Count)
            CreateInstance(Transform, childTemplate);

        for (var i = 0; i < children.Count; i++)
        {
            // The child's own receivers must be listening before it is filled.
            children[i].SceneObject.SetActive(i < records.Count);
            if (i < records.Count)
                children[i].SetData(records[i]);
            else if (destroyUnused)
                Destroy(children[i].SceneObject);
        }
    }

    protected SceneViewModelBehaviour CreateInstance(Transform parent, Element template)
    {
        var built = template(parent);
        var child = built.GetComponent<SceneViewModelBehaviour>()!;
        (children ??= []).Add(child);
        built.Name = $"{built.Name} {parent.ChildCount}";
        if (reverseSiblings)
            built.Transform.SetAsFirstSibling();
        return child;
    }

    protected void ClearChildren()
    {
        children?.Clear();
        foreach (var child in Transform.Children)
            Destroy(child.SceneObject);
    }
}
