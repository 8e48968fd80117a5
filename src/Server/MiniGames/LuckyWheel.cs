using Harbinet.LuckyWheel;
using Harbinet.Server.Store;

namespace Harbinet.Server.MiniGames;

/// <summary>
/// Draws the spins of the lucky wheel. A slice that is won rises by a layer; winning a jackpot puts the whole wheel back. Each edition
/// begins with one free spin on a layer of its own, and its paid spins come after that.
/// </summary>
sealed class LuckyWheel : Feature
{
    const string File = "wheel", Spin = Goods.CurrencyPrefix + "lucky_wheel_spin";
    const int Slices = 10;

    /// <summary>The layer of the free spin, and the one that the wheel starts from afterwards.</summary>
    const int Free = 0, First = 1;

    WheelFile file = null!;
    PurchasableEntry freeSpin = null!;

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<WheelFile>(File);
        setup.Check(() =>
        {
            if (file.layers.Length < 3 || file.layers.Any(static layer => layer.rewards.Length != Slices))
                throw Catalogue.Fault(File, "layers", $"there are three at least, each with {Slices} rewards");
            if (file.layers.SelectMany(static layer => layer.rewards)
                .FirstOrDefault(reward => reward.amount < 1 || !Server.Goods.IsReward(reward.id)) is { } odd)
                throw Catalogue.Fault(File, odd.id, "it is no reward");
            var spins = Server.Feature<Shop>().Entries.OfType<PurchasableEntry>()
                .Where(entry => entry.Container?.id == file.container).ToArray();
            freeSpin = Array.Find(spins, static entry => entry.costs is [])
                ?? throw Catalogue.Fault(StoreCatalogue.File, file.container, "the wheel has a free spin");
            // This look begins the edition's wheel before the spin is granted, which would otherwise be taken for one that was left over.
            freeSpin.IsAllowed = player => WheelOf(player).layers is not [];
            foreach (var paid in spins.Where(entry => entry != freeSpin))
                paid.IsAllowed = player => Server.Feature<Shop>().Remaining(player, freeSpin) == 0 && WheelOf(player).layers[0] != Free;
        });
    }

    [Call("LuckyWheel_GetData")]
    LuckyWheelGetDataOutput Show(Caller player, LuckyWheelGetDataInput request)
    {
        Demand(request.ContainerId);
        Server.Feature<Calendar>().Demand(player, File);
        return new() { Slices = SlicesOf(WheelOf(player)) };
    }

    /// <summary>Also between two editions: what was bought is still to be had.</summary>
    [Call("LuckyWheel_ConsumeAll")]
    LuckyWheelConsumeAllOutput SpinAll(Caller player, LuckyWheelConsumeAllInput request)
    {
        Demand(request.ContainerId);
        var spins = player.Wallet.Balance(Spin);
        if (spins < 1)
            throw new Refusal("noSpins");
        var wheel = WheelOf(player);
        player.Wallet.Take(Spin, spins, because: File);
        return new() { Results = [.. Enumerable.Range(0, (int)spins).Select(_ => Draw(player, wheel))] };
    }

    void Demand(string container)
    {
        if (container != file.container)
            throw new Refusal("noWheel", $"\"{container}\" is no wheel.");
    }

    /// <summary>
    /// Spins outlast an edition. With some left over, the next one begins without the free layer: a game that spins them all in one go
    /// shows only the won slice anew, not a wheel that has risen as a whole.
    /// </summary>
    WheelLayers WheelOf(Caller player)
    {
        var wheel = Server.Feature<Calendar>().Record<WheelLayers>(player, File);
        if (wheel.layers is [])
            Put(wheel, player.Wallet.Balance(Spin) > 0 ? First : Free);
        // The catalogue may have had more of them when a slice rose.
        wheel.layers = Array.ConvertAll(wheel.layers, layer => Math.Min(layer, file.layers.Length - 1));
        return wheel;
    }

    LuckyWheelExtraction Draw(Caller player, WheelLayers wheel)
    {
        var won = Server.Chance.Next(Slices);
        var slice = SliceAt(wheel, won);
        player.Wallet.Grant(slice.rewards, because: $"{File}:{slice.layerIndex}");
        if (wheel.layers[won] == Free || wheel.layers[won] == file.layers.Length - 1)
            Put(wheel, First);
        else
            wheel.layers[won]++;
        return new() { extractedSlice = slice, slices = SlicesOf(wheel) };
    }

    LuckyWheelSlice[] SlicesOf(WheelLayers wheel) => [.. Enumerable.Range(0, Slices).Select(index => SliceAt(wheel, index))];

    LuckyWheelSlice SliceAt(WheelLayers wheel, int index) => new()
    {
        sliceIndex = index, layerIndex = wheel.layers[index], layerType = file.layers[wheel.layers[index]].type,
        rewards = [file.layers[wheel.layers[index]].rewards[index]],
    };

    static void Put(WheelLayers wheel, int layer) => wheel.layers = [.. Enumerable.Repeat(layer, Slices)];

    sealed class WheelLayers : EditionRecord
    {
        /// <summary>The layer of each slice; none before the wheel is first read.</summary>
        public int[] layers = [];
    }

    internal sealed record WheelFile(string container, Layer[] layers);

    internal sealed record Layer(string type, RewardAmount[] rewards);
}
