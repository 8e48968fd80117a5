using System.Numerics;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Zivazo;

/// <summary>The super table's chest, with a gem set into its foot for each step that is done.</summary>
public sealed class SuperTableGemSocketFiller : Component
{
    const float Pitch = 50;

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
        it.ChestAnimator = new ChestAnimatedTemplate(Sprites.Get("chests/super-table"), Sprites.Get("chests/super-table-open")).Instantiate(it.Transform);
        for (var i = 0; i < gems; i++)
        {
            var x = (i - (gems - 1) / 2f) * Pitch;
            if (i > 0)
                Fill(Theme.Sun).Size(Pitch, 8).At(new Vector2(0.5f, 0), x - Pitch / 2, 20)
                    .Do(built => built.Transform.SetAsFirstSibling()).Do(it.links.Add)(it.Transform);
            Icon("icons/gem", 44).At(new Vector2(0.5f, 0), x, 20).Do(it.sockets.Add)(it.Transform);
        }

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
        new Sequence().Append(socket.TweenScale(1, 0.5)).Append(socket.TweenPunchScale(new Vector3(1.5f), 0.5, vibrations: 2)).SetTarget(this);
    }

    public void Shine(bool shine)
    {
        glow.SetActive(!shine);
        rays.SceneObject.SetActive(shine);
    }

    public void FadeRays() => rays.TweenFade(0, 1);
}
