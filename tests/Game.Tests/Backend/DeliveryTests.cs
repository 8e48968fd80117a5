using System.Reflection;
using Harbinet.App;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Backend;

/// <summary>The reader forgives, so a key that the two sides spell differently would be lost without a word. Here it isn't.</summary>
public sealed class DeliveryTests
{
    /// <summary>Read through an answer's dictionary.</summary>
    static readonly string[] CommonParts = ["error", "transactionDelta", "foodPalace", "collectibles", "coupon", "couponFactory"];

    readonly SortedSet<string> faults = [];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheGameReadsEveryKeyThatTheServerDeliversAtAStart(bool isNewPlayer)
    {
        var messages = new List<Envelope>();
        using var rig = new GameRig(new() { IsNewPlayer = isNewPlayer, Start = false });
        rig.Line.Copies = message =>
        {
            messages.Add(message);
            return 1;
        };
        rig.Launch();
        rig.Run(2);

        foreach (var id in Services.Get<ISorvelConfig>().GetManifest().Result.GetAllConfigIds())
        {
            var type = ConfigUtils.GetConfigTypeFromId(id);
            if (type != "version" && !ConfigTypeRegistry.IsClassKnown(type))
                faults.Add($"{id}: no class reads it");
        }

        foreach (var message in messages)
            Check(message);

        Assert.Contains(messages, static message => message is { Kind: EnvelopeKind.Answer, Name: "readConfigObjects" });
        Assert.Empty(faults);
    }

    void Check(Envelope message)
    {
        switch (message)
        {
            case { Kind: EnvelopeKind.Failure }:
                faults.Add($"{message.Name} has failed: {message.Payload}");
                break;
            case { Kind: EnvelopeKind.Push }:
                var push = RecordJson.Read<Notification>(message.Payload);
                if (PushClass(push.code) is { } pushClass)
                    Read($"push {push.code}", push.content, pushClass);
                else
                    faults.Add($"push {push.code}: nobody listens");
                break;
            case { Kind: EnvelopeKind.Answer, Name: "readConfigObjects" }:
                foreach (var raw in RecordJson.Read<ReadConfigObjectsResponse>(message.Payload).objects)
                    Read(raw.i, raw.c, ConfigTypeRegistry.GetConfigClass(raw.t));
                break;
            case { Kind: EnvelopeKind.Answer, Name: "PlayerData_GetModulesData" }:
                var modules = RecordJson.ParseMap(message.Payload);
                foreach (var getter in GenericRunTimeDataGetter.GettersOfTheGame())
                    if (modules.TryGetValue(getter.ModuleInfo.moduleName, out var module))
                        Read($"module {getter.ModuleInfo.moduleName}", RecordJson.Write(module), getter.DataType);
                break;
            case { Kind: EnvelopeKind.Answer, Name: "openapp" }:
                Read("openapp", message.Payload, typeof(OpenApp2EventDataOutput<RuzuraDeze>));
                break;
        }
    }

    void Read(string what, string json, Type type) => RecordJson.Read(json, type, remark =>
    {
        if (!CommonParts.Contains(remark.Path.Split('.')[^1]))
            faults.Add($"{what}: {remark.Path} {(remark.IsUnknownKey ? "is read by nobody" : "doesn't fit its field")} ({type.Name})");
    });

    static Type? PushClass(int code) => code switch
    {
        PushCode.ConfigManifest => typeof(Dictionary<string, string>),
        PushCode.WholeInventory or PushCode.InventoryChanges => typeof(InventoryGetDataResponse),
        PushCode.WholeUserData or PushCode.UserDataChanges => typeof(UserdataGetDataResponse),
        // Its records are the server's own.
        PushCode.Purchasing => typeof(object),
        _ => ListenedClasses().GetValueOrDefault(code),
    };

    static Dictionary<int, Type> ListenedClasses() => (
        from listener in GameTypes.All
        where listener.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(BaseNotificationListener<>)
        let code = listener.GetProperty("NotificationId", BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!
        select ((int)code.GetValue(Activator.CreateInstance(listener, nonPublic: true))!, listener.BaseType!.GetGenericArguments()[0]))
        .ToDictionary();
}
