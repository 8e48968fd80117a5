using Harbinet.Scripts.SpriteRendererUI;

namespace Zivazo;

/// <summary>An image and the name of its picture.</summary>
public readonly record struct ImageFromAtlas(string imageName, Image image);

/// <summary>Gives images their pictures out of one set when the screen starts.</summary>
public sealed class LoadFromAtlas : Component
{
    /// <summary>A folder of the game's pictures.</summary>
    public string atlas = "";

    public List<ImageFromAtlas> imageNames = [];

    protected override void OnStart()
    {
        foreach (var (name, image) in imageNames)
            image.Sprite = Sprites.Find($"{atlas}/{name}");
    }
}

/// <summary>Turns the image on its object into a sprite picture, which sorts with sprites and particles, and goes.</summary>
public sealed class ImageSubstitutor : Component
{
    protected override void OnEnable()
    {
        if (GetComponent<Image>() is { } image)
        {
            var (sprite, color, type, preserveAspect) = (image.Sprite, image.Color, image.ImageType, image.PreserveAspect);
            DestroyImmediate(image);
            var adapter = SceneObject.AddComponent<SpriteRendererUIAdapter>();
            // Without a material of its own it would never be drawn.
            adapter.material ??= SRUISettings.DefaultMaterial;
            adapter.sprite = sprite;
            adapter.color = color;
            adapter.drawMode = type switch
            {
                ImageType.Sliced => SpriteDrawMode.Sliced,
                ImageType.Tiled => SpriteDrawMode.Tiled,
                _ => SpriteDrawMode.Simple,
            };
            adapter.preserveAspect =
                preserveAspect ? SpriteRendererUIAdapter.PreserveAspect.On : SpriteRendererUIAdapter.PreserveAspect.Off;
        }

        DestroyImmediate(this);
    }
}

/// <summary>Lists which texture each sprite picture of the scene comes from.</summary>
public sealed class FindGenericSprite : Component
{
    public void Find()
    {
        foreach (var root in SceneObject.Scene.Roots)
            foreach (var adapter in root.GetComponentsInChildren<SpriteRendererUIAdapter>(includeInactive: true))
                if (adapter.sprite is { } sprite)
                    Log.Info($"Atlas: {sprite.Texture.Name} sprite {sprite.Name}");
    }
}

/// <summary>The icon of something that can be bought.</summary>
public sealed class VGoodIcon
{
    public int index;
    public string shortcode = "";
}
