using Harbinet.Economy;

namespace Zivazo;

/// <summary>The super table's chest, with a gem set into its foot for each step that is done.</summary>
public sealed class SuperTableGemSocketFiller : Component
{
    const float Pitch = 44;

    /// <summary>The height of the chest's lower rim.</summary>
    const float Foot = 54;

    readonly List<SceneObject> sockets = [], links = [];
    SceneObject glow = null!;
    Image rays = null!;
    int filledGems;

    public AnimatedChest ChestAnimator { get; private set; } = null!;
    public Button ChestButton => GetComponent<Button>()!;

    public static Element Build(int gems) => Area().Size(320, 320).Named("gem-chest").Pressable().With<SuperTableGemSocketFiller>(it =>
    {
        it.Transform.Build(
            Picture("ui/rays").Size(760, 760).Out<Image>(built => it.rays = built),
            Picture("ui/glow").Size(440, 440).Do(built => it.glow = built));
        var closed = ServiceLocator.NewChestsManager.GetStaticSprite(ContainerType.Chest, 0, ChestBundleType.SuperTable);
        it.ChestAnimator = new ChestAnimatedTemplate(closed, Sprites.Get("chests/super-table-open")).Instantiate(it.Transform);
        var places = Enumerable.Range(0, gems).Select(i => (i - (gems - 1) / 2f) * Pitch).ToArray();
        foreach (var x in places.Skip(1))
            Fill(Theme.Coral).Size(Pitch, 6).At(new Vector2(0.5f, 0), x - Pitch / 2, Foot).Do(it.links.Add)(it.ChestAnimator.Transform);
        foreach (var x in places)
            Icon("icons/gem", 34).At(new Vector2(0.5f, 0), x, Foot).Do(it.sockets.Add)(it.ChestAnimator.Transform);
        it.Initialize(0);
    });

    public void Initialize(int filledGems)
    {
        this.filledGems = Math.Min(filledGems, sockets.Count);
        for (var i = 0; i < sockets.Count; i++)
            sockets[i].SetActive(i < filledGems);
        for (var i = 0; i < links.Count; i++)
            links[i].SetActive(i < filledGems - 1);
        Shine(false);
    }

    public void ResetSockets() => Initialize(0);

    public void FillNextGem()
    {
        if (filledGems == sockets.Count)
            return;
        var socket = sockets[filledGems].Transform;
        Initialize(filledGems + 1);
        socket.LocalScale = Vector3.Zero;
        new Sequence().Append(socket.TweenScale(1, 0.5))
            .Append(socket.TweenPunchScale(new Vector3(1.5f), 0.5, vibrations: 2)).SetTarget(this);
    }

    public void Shine(bool shine)
    {
        glow.SetActive(!shine);
        rays.SceneObject.SetActive(shine);
    }

    public void FadeRays() => rays.TweenFade(0, 1);
}
