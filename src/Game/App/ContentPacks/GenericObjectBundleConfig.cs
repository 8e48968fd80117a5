using Harbinet.Engine;

namespace Zivazo;

/// <summary>The named objects of a content pack. An unknown name gives the default one.</summary>
public abstract class GenericObjectBundleConfig<T>
{
    public abstract T defaultData { get; }

    public T this[string name] => Find(name) ?? defaultData;

    protected abstract T? Find(string name);
}

/// <summary>The pictures that players choose for themselves.</summary>
public sealed class AvatarsBundleConfig : GenericObjectBundleConfig<Texture>
{
    public override Texture defaultData => Sprites.Get("portraits/bob").Texture;

    protected override Texture? Find(string name) => Sprites.Find($"portraits/{name}")?.Texture;
}
