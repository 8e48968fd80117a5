using System.Globalization;
using Harbinet.Ads;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Support;

/// <summary>Opens for the developer what opens for others with time or points.</summary>
public sealed class OpenEventsInDev : Component
{
    public void OpenEvents() => OpenEventsAsync().Forget();

    static Task OpenEventsAsync() => Developers.Call("Debug_OpenEventsInDev");
}

/// <summary>Starts the game anew.</summary>
public sealed class RestartButton : Component
{
    public void Restart() => AppRestart.Now();

    protected override void OnWakeUp()
    {
        Log.Info("RestartButton eccomi!!!");
        GetComponent<Button>()!.OnClick.AddListener(Restart);
    }
}

/// <summary>Starts the game anew, to see it sign in again.</summary>
public sealed class TestRefreshSession : Component
{
    public void OnRefreshClicked() => AppRestart.Now();
}

/// <summary>Makes the device forget what it knows, where nothing real can be lost.</summary>
public sealed class ClearProgressionBehaviour : Component
{
    public Button button = null!;

    public void Clear()
    {
        var server = Services.Get<ISorvelConnectionDatabase>().CurrentSetName;
        DeviceMemory.Wipe();
        Services.Get<ISorvelConnectionDatabase>().CurrentSetName = server;
        AppRestart.Now();
    }

    protected override void OnStart() => button.Interactable = GamaSerinSettingsSelector.CurrentMode == GamaSerinSettingMode.Dev;
}

/// <summary>Cooks on a floor of the restaurant, wherever the player is.</summary>
public sealed class StartProductionButton : Component
{
    public int floor;

    public void StartProduction()
    {
        if (ServiceLocator.FoodPalaceManager.GetFloors().ElementAtOrDefault(floor) is { currentRecipe: not null })
            ServiceLocator.FoodPalaceManager.StartProduction2(floor, static () => Developers.Tell("The cook is at work"));
        else
            Developers.Tell("No cook waits there");
    }
}

/// <summary>Gives the club's chest the points of so many victories.</summary>
public sealed class SetChestPoints : Component
{
    public InputField inputfield = null!;

    public void SetClubChestPoints()
    {
        if (int.TryParse(inputfield.Text, NumberStyles.Integer, CultureInfo.CurrentCulture, out var victories))
            ServerEventHandler.GetEvent<Test_PostClubChestScoreBaseDataInput, Test_PostClubChestScoreBaseDataOutput>(this)
                .Then(static _ => Developers.Tell("Done"))
                .Catch(static error => Developers.Tell(error.Message))
                .Send(new() { multiplier = victories });
    }
}

/// <summary>Opens a chest that gives nothing, to see how it looks.</summary>
public sealed class TestRedeem : Component
{
    public List<RewardAmount> rewards = [];

    public void OnClick()
    {
        var look = new ChestDataConfig
        {
            type = ChestBundleData.ChestType.Club, containerType = ContainerType.Chest, animatorType = ChestBundleData.AnimatorType.Redeem,
        };
        ServiceLocator.CgaController.Wait = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(look, new PrizeContainer(rewards)) { AfterRedeemDestSceneName = HomePanelController.SceneName });
    }
}

/// <summary>Looks at the advertisements without waiting for an occasion.</summary>
public sealed class TestAdMediationSuite : Component
{
    public void LaunchTestSuite()
    {
        if (!Services.Get<IAdMediationService>().LaunchTestSuite())
            Developers.Tell("The test suite has to be enabled first");
    }

    /// <summary>A placement without a cap can be watched for ever.</summary>
    public void LaunchValidation()
    {
        var capped = ServiceLocator.DeveloperDataGetter.Data?.placements ?? [];
        var uncapped = Enum.GetValues<VideoType>()
            .Select(ZivazoAdController.GetRewardedVideoPlacementNameFromType).Distinct().Except(capped).ToArray();
        Log.Info(uncapped.Length == 0 ? "All placements have a cap" : $"Placements without a cap: {string.Join(", ", uncapped)}");
        Developers.Tell(uncapped.Length == 0 ? "All placements have a cap" : $"Without a cap: {string.Join(", ", uncapped)}");
    }

    public void EnableTestSuite()
    {
        ZivazoAdMediationServiceProvider.EnableTestSuite.Value = true;
        Application.Quit();
    }
}

/// <summary>Lists the phrases that the server sends and the game has too.</summary>
public sealed class CheckTranslationsSceneController : Component
{
    public InputField outInputField = null!;

    public void OnCheckClicked() => outInputField.Text = "[" + string.Join(",",
        ServiceLocator.MainConfig.translations.Select(static phrase => phrase.ConfigName)
            .Where(static name => PhraseLocalization.GetTranslationText(name) is not null)
            .Select(static name => $$"""{"_id":{{Foundation.RecordJson.Write(name)}}}""")) + "]";
}
