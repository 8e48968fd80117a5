using System.Text.Json.Serialization;

namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>What all pictures drawn as sprites and meshes share; its values stand in assets/settings/SRUISettings.json.</summary>
public sealed class SRUISettings
{
    static SRUISettings? instance;
    static int so;

    [JsonInclude] bool showCustom;
    [JsonInclude] bool showHidedComponents;
    [JsonInclude] bool showEditor;
    [JsonInclude] bool autoIncreaseSortingOrder;
    [JsonInclude] Material? defaultMaterial;
    [JsonInclude] Sprite? defaultSprite;
    [JsonInclude] int sortingOrderIncrease;
    [JsonInclude] int defaultSortingLayer;
    [JsonInclude] Material[] materialPresets = [];

    /// <summary>Loaded at the first use; a load that fails is tried again at the next.</summary>
    public static SRUISettings Instance => instance ??= SettingsAsset.Load<SRUISettings>();

    public static bool ShowCustom { get => Instance.showCustom; set => Instance.showCustom = value; }

    /// <summary>Whether tools list the objects that the mask adapters make.</summary>
    public static bool ShowHidedComponents { get => Instance.showHidedComponents; set => Instance.showHidedComponents = value; }

    public static bool ShowEditor { get => Instance.showEditor; set => Instance.showEditor = value; }

    /// <summary>A reset mesh image sorts in front of the one above it.</summary>
    public static bool AutoIncreaseSortingOrder
    {
        get => Instance.autoIncreaseSortingOrder;
        set => Instance.autoIncreaseSortingOrder = value;
    }

    public static Material? DefaultMaterial { get => Instance.defaultMaterial; set => Instance.defaultMaterial = value; }

    public static Sprite? DefaultSprite { get => Instance.defaultSprite; set => Instance.defaultSprite = value; }

    /// <summary>The step between a picture's sorting order and that of the one above it.</summary>
    public static int SortingOrderIncrease { get => Instance.sortingOrderIncrease; set => Instance.sortingOrderIncrease = value; }

    /// <summary>The place in <see cref="SortingLayer.Names"/> of the layer for mesh images with none above them.</summary>
    public static int DefaultSortingLayer { get => Instance.defaultSortingLayer; set => Instance.defaultSortingLayer = value; }

    public static Material[] MaterialPresets { get => Instance.materialPresets; set => Instance.materialPresets = value; }

    /// <summary>
    /// Numbers the adapters of a scene in the order of the hierarchy, so that they lie over each other as canvas images
    /// would. Scene builders call it once everything stands.
    /// </summary>
    public static void RecalculateSortingOrderToAll(Scene scene)
    {
        so = 0;
        foreach (var root in scene.Roots)
            SetSortingOrder(root.Transform);
    }

    /// <summary>Numbers this object and what lies below it, going on from the last number given.</summary>
    public static void SetSortingOrder(Transform transform)
    {
        if (transform.GetComponent<SpriteRendererUIAdapter>() is { autoSortingOrder: true } adapter)
            adapter.sortingOrder = SortingOrderIncrease * so++;
        foreach (var child in transform.Children)
            SetSortingOrder(child);
    }
}
