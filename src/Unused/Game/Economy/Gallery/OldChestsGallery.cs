using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Economy;

/// <summary>The older chest panel with three chests in a row, which hold today's draws of the server. It needs the started game.</summary>
[Scene("GalleryOldChestsPanel")]
sealed class OldChestsGallery : PanelScene<OldChestsGallery.Opener>
{
    protected override void SetUp(Opener panel) => (panel.backBehaviour, panel.registerToNavigationHistory) = (BackBehaviour.Custom, false);

    protected override Element Content(Opener panel) => Area(
        Area().Out<Transform>(it => panel.chestSocket = it),
        Row(24, FromPack<ChestReplacer>(0), FromPack<ChestReplacer>(3), FromPack<GiftRaplacer>(1), FromPack<GiftRaplacer>(3))
            .Size(560, 130).In(new(0.5f, 1, 0, -130), new(0, 1, 330, -110))
    ).Pressable(panel.OnChestPressed).AsGround().OnEnter().Named("next card");

    static Element FromPack<T>(int tier) where T : ContainerReplacer, new() => Icon("chests/wood", 120)
        .Do(built => built.AddComponent<T>(it => it.toReplace.Add(new(built.GetComponent<Image>()!, division: tier))));

    internal sealed class Opener : ChestV2PanelController
    {
        static readonly (string Prize, ChestDataConfig Look)[] Chests =
        [
            ("welcomeGift", new() { type = ChestBundleData.ChestType.DailyChest }),
            ("bankruptVideo", new() { type = ChestBundleData.ChestType.Store, materialName = "Base_Gift_Red" }),
            ("firstStepsDone", new() { type = ChestBundleData.ChestType.Tournament, materialName = "Superior_GiftPack" }),
        ];

        public override void SetContext(ISceneContext? context) => Fetch().Forget();

        async Task Fetch()
        {
            var draws = await ServerEventHandler.CallEventAsync<Prizes_GenerateSomeEventDataInput, Prizes_GenerateSomeEventDataOutput>(
                new() { prizeIds = [.. Chests.Select(chest => chest.Prize)] }, owner: this);
            base.SetContext(new ChestV2ContextList(
                [.. Chests.Select(chest =>
                    new ChestV2Context(chest.Look, new PrizeContainer(draws.Get<GeneratedPrize>(chest.Prize)?.prizes)))]));
        }
    }
}
