using Harbinet.Engine;

namespace Zivazo;

/// <summary>The pictures that players choose for themselves.</summary>
public sealed class AvatarsBundleConfig : GenericObjectBundleConfig<Texture>
{
    const string Folder = "portraits/";

    public AvatarsBundleConfig()
    {
        dataList = [.. Sprites.Keys.Where(static key => key.StartsWith(Folder, StringComparison.Ordinal)).Select(static key => Sprites.Get(key).Texture)];
        defaultData = Sprites.Get(Folder + "bob").Texture;
    }

    protected override string NameOf(Texture entry) => entry.Name[Folder.Length..];
}
