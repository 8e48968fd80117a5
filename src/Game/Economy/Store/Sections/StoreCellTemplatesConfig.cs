namespace Zivazo.StoreV2;

/// <summary>The store's content pack: the templates that the server's containers can name.</summary>
public sealed class StoreCellTemplatesConfig : BaseBundleConfig
{
    public SceneTemplate?[] offerTemplates = [];
    public SceneTemplate?[] offerIcons = [];
    public SceneTemplate?[] storeSections = [];

    public SceneTemplate? GetOfferTemplate(string? id) => Named(offerTemplates, id);

    public SceneTemplate? GetHomeOfferIcon(string? iconId) => Named(offerIcons, iconId);

    public SceneTemplate? GetStoreTemplate(string? id) => Named(storeSections, id);

    static SceneTemplate? Named(SceneTemplate?[] templates, string? name) =>
        Array.Find(templates, template => template is not null && template.Name == name);
}
