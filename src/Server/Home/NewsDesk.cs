using Harbinet.Home;
using Harbinet.Server.Store;
using Harbinet.Sorvel;
using Locale = Harbinet.Localization.Locale;

namespace Harbinet.Server.Home;

/// <summary>The news of the home screen, with their pictures and the gifts that they give.</summary>
sealed class NewsDesk : Feature
{
    const string File = "news";
    const string ImageFolder = "news-images";

    static readonly Locale[] Languages = [Locale.EN, Locale.FR];

    NewsFile catalogue = null!;
    Dictionary<string, string> images = [];

    protected internal override void SetUp(Setup setup)
    {
        catalogue = Server.Catalogue.Read<NewsFile>(File);
        foreach (var gift in catalogue.gifts)
            setup.Feature<Shop>().Add(gift);
        setup.Check(() => Array.ForEach(catalogue.news, Check));

        // Also when there are none: a game that gets no module never asks the popup service.
        setup.Module(NewsData.Module, player => new NewsData { news = Array.ConvertAll(catalogue.news, item => item.For(player)) });

        images = Server.Catalogue.PicturesIn(ImageFolder);
        setup.Web("GET", News.ImageAddress(PackManifest.LiveAddress, "{id}"), visit =>
            images.TryGetValue(visit.Values["id"], out var image)
                ? WebReply.OfFile(image)
                : WebReply.Failure(404, "There is no such picture."));
    }

    void Check(Item item)
    {
        foreach (var image in Languages.Select(language => item.ImageIn($"{language}".ToLowerInvariant())))
            if (image != "" && !images.ContainsKey(image))
                Server.Log.Warning($"The news \"{item.id}\" come without their picture: the catalogue has no {ImageFolder}/{image}.");
        if (item.HasRedeemablePurchasable && Server.Feature<Shop>().Find(item.purchasableId) is null)
            throw Catalogue.Fault(File, item.id, $"there is no purchasable '{item.purchasableId}'");
        if (Languages.Any(language => item.titleKey.In(language) == "" || item.descriptionKey.In(language) == ""))
            throw Catalogue.Fault(File, item.id, "title and text are needed in every language, since the game has no fallback");
        if (item.opensAfter is { } wait && Duration.Parse(wait) <= TimeSpan.Zero)
            throw Catalogue.Fault(File, item.id, "opensAfter is no duration");
    }

    sealed class Item : News
    {
        /// <summary>How long after joining it opens by itself, such as "10h". The first evening has windows enough.</summary>
        public string? opensAfter;

        public News For(Caller player)
        {
            var told = (Item)MemberwiseClone();
            (told.startOpened, told.opensAfter) = (startOpened && player.Now >= player.Created + Duration.Parse(opensAfter), null);
            return told;
        }
    }

    sealed class NewsFile
    {
        public Item[] news = [];
        public PurchasableEntry[] gifts = [];
    }
}
