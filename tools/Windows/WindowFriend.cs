using System.Collections.Concurrent;
using Harbinet.Account;
using Harbinet.App;
using Harbinet.Backend;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Home;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Zivazo;

namespace Harbinet.Tools;

/// <summary>
/// The person in front of a window who does what standard input says, a line at a time, and then tells what there is to see. A restart of
/// the game ends all that they waited for, so they begin anew with it.
/// </summary>
static class WindowFriend
{
    static readonly ConcurrentQueue<string> Orders = [];

    /// <summary>What the last look into the books has found.</summary>
    static string differences = "unknown";

    public static void Begin()
    {
        Log.MessageReceived += static message =>
        {
            if (message.Level is LogLevel.Error or LogLevel.Exception)
                Console.WriteLine($"error {message.Text.ReplaceLineEndings(" | ")}");
        };
        Task.Run(static () =>
        {
            while (Console.ReadLine() is { } line)
                Orders.Enqueue(line);
        });
        World.FrameEnded += static () =>
        {
            if (ServiceLocator.HasInstance && ServiceLocator.Kept<Attention>() is { IsGiven: false } attention)
            {
                attention.IsGiven = true;
                Obey().Forget();
            }
        };
    }

    static async Task Obey()
    {
        await Frames.Until(static () =>
            ServiceLocator.HasInstance
            && ServiceLocator.NavigationSystem is NavigationSystem { IsScenePreloaded: true, IsUserNavigationOpen: true });
        Console.WriteLine($"ready {ServiceLocator.UserId}");
        while (true)
        {
            var line = "";
            await Frames.Until(() => Orders.TryDequeue(out line));
            var (word, what) = line!.Split(' ', 2) is [var first, var rest] ? (first, rest) : (line, "");
            await Frames.Until(static () => ServiceLocator.NavigationSystem.IsUserNavigationOpen);
            switch (word)
            {
                case "name":
                    await Services.Get<ISorvelClient>().RpcAsync("UserName_ChangeUserName", new { name = what });
                    // As the popup for it does.
                    ServiceLocator.RuzuraDeze!.Username = what;
                    break;
                case "home":
                    await GoBackTo(HomePanelController.SceneName);
                    break;
                case "meet":
                    await GoBackTo(what);
                    break;
                case "take":
                    await Services.Get<ISorvelClient>()
                        .RpcAsync(ProofCalls.Take, new { id = what.Split('=')[0], amount = long.Parse(what.Split('=')[1]) });
                    break;
                case "settings":
                    ShownBelongings.ChooseSettings();
                    break;
                case "compare":
                    var found = await Services.Get<ISorvelClient>()
                        .RpcAsync<ProofCalls.Sight, ProofCalls.Differences>(ProofCalls.Compare, new(RecordJson.Write(ShownBelongings.Now)));
                    differences = string.Join(' ', found.lines.Concat(ShownBelongings.LostSettings()).DefaultIfEmpty("none"));
                    break;
                case "call":
                    await Services.Get<ISorvelClient>().RpcAsync(what, new { });
                    break;
                case "press":
                    await Frames.Until(() => Find<Button>(what) is not null);
                    Find<Button>(what)!.OnClick.Invoke();
                    break;
                case "open":
                    Find<Toggle>(what)!.IsOn = true;
                    break;
                case "scroll":
                    Find<ScrollRect>(what)!.VerticalNormalizedPosition = 0;
                    break;
                case "write":
                    var (name, text) = (what.Split('=', 2)[0], what.Split('=', 2)[1]);
                    var field = Find<InputField>(name)!;
                    field.Text = text;
                    field.OnSubmit.Invoke(text);
                    break;
                case "match":
                    await TicketPlayer.PlayMatch(what);
                    break;
                case "play":
                    await TicketPlayer.PlayOn();
                    break;
                case "leave":
                    await TicketPlayer.Leave();
                    break;
                case "scratch":
                    await TicketPlayer.Scratch();
                    break;
            }

            await Frames.RealDelay(0.7);
            Console.WriteLine($"sees {Sight()}");
        }
    }

    /// <summary>News and gifts open by themselves, and are left for the next.</summary>
    static async Task GoBackTo(string scene)
    {
        await Frames.RealDelay(2);
        while (SceneManager.ActiveScene.Name != scene)
        {
            if (SceneManager.ActiveScene.Name != HomePanelController.SceneName)
                ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            await Frames.RealDelay(1.5);
        }
    }

    /// <summary>Of those that can be seen, the front-most. "right of table" is the one named "right" within "table".</summary>
    static T? Find<T>(string place) where T : Component
    {
        var names = place.Split(" of ");
        var sheet = SceneManager.FindObject(LoginSheet.LayerName);
        return SceneManager.ActiveScene.Roots.Concat(sheet is null ? [] : [sheet])
            .SelectMany(static root => root.GetComponentsInChildren<T>())
            .LastOrDefault(found => found.Name == names[0] && (names.Length == 1 || IsWithin(found.Transform)));

        bool IsWithin(Transform? at) => at is not null && (at.Name == names[1] || IsWithin(at.Parent));
    }

    /// <summary>Who plays, and the login that leads to the account.</summary>
    static string SightOfAccount()
    {
        var me = ServiceLocator.RuzuraDeze!;
        return $"me={me.Username}:{(me.SocialNetwork is null ? "" : ServiceLocator.LoginService.Name)}";
    }

    /// <summary>What is held, the club with the player's own role and its size, and the last that somebody wrote there.</summary>
    static string SightOfClub()
    {
        var (club, me) = (ServiceLocator.ClubManager.clubData, ServiceLocator.RuzuraDeze!);
        var talk = (ServiceLocator.ClubChatManager.ChatMessages ?? [])
            .LastOrDefault(static message => message.messageType == nameof(MessageType.textual));
        var cheese = ServiceLocator.FoodPalaceManager.GetIngredientQuantity("currency.ingredient.cheese");
        return $"cheese={cheese} tokens={me.Tokens} "
            + $"club={club?.name}:{club?.members.FirstOrDefault(member => member.id == me.UserId)?.Title}:{club?.members.Length} "
            + $"talk={talk?.GetContent<ChatTextMessage>().message}";
    }

    /// <summary>What the coupon factory and the monthly pass have for the player.</summary>
    static string SightOfEvents()
    {
        var (factory, pass) = (ServiceLocator.CouponsFactoryDataGetter, ServiceLocator.MonthlyPassDataGetter);
        return $"coupons={Balances.Of("seasonCoupons")} items={factory.ItemInventory.Sum(static item => item.Quantity)} "
            + $"presses={string.Join(',', factory.ActiveRecipes.Select(static slot => slot.State))} "
            + $"locked={pass.Steps.Count(static step => step.Is(MonthlyPassStepStatus.Locked))} chests={pass.OpenChests}";
    }

    /// <summary>The screen, the unread messages, the friends with their status, and the open conversation.</summary>
    static string Sight()
    {
        var (users, chats) = (ServiceLocator.UserManager!, ServiceLocator.FriendChatManager);
        var friends = (((UserManager)users).CachedFriendsList ?? [])
            .Select(friend => $"{friend.Username}:{users.UserStatusDictionary.GetValueOrDefault(friend.UserId)?.Status}");
        var messages = (chats.ChatMessages ?? []).Where(static message => message is not ChatDateMessage)
            .Select(static message => message.GetContent<ChatTextMessage>().message);
        return $"{SceneManager.ActiveScene.Name} unread={chats.UnreadCount()} requests={chats.Notifications.Count} "
            + $"{SightOfAccount()} {SightOfClub()} {SightOfEvents()} {TicketPlayer.Sight} differences={differences} "
            + $"friends={string.Join(',', friends)} chat={string.Join('|', messages)}";
    }

    /// <summary>One for each start of the game.</summary>
    sealed class Attention
    {
        public bool IsGiven;
    }
}
