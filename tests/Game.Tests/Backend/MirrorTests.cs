using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tests.Backend;

public sealed class MirrorTests : ClientTests
{
    static ISorvelInventory Inventory => Services.Get<ISorvelInventory>();

    static ISorvelUserdata Userdata => Services.Get<ISorvelUserdata>();

    [Fact]
    public void ABalanceArrivesToTheLastDigit()
    {
        Push(PushCode.InventoryChanges, "{'currencies':[{'type':'coins','value':9007199254740993}]}");
        Assert.Equal(9007199254740993, Inventory.GetCurrency("currency.coins"));
    }

    [Fact]
    public void WhatChangedWhileTheLineWasDownComesWithTheReconnection()
    {
        var coins = Inventory.GetCurrency("coins");
        rig.Line.Local.Cut();
        World.Run(0.1);
        rig.Server.Give(rig.UserId, "currency.coins", 70);

        World.Run(1.5);
        Assert.Equal(coins + 70, Inventory.GetCurrency("coins"));
    }

    [Fact]
    public void AChangeTellsOnlyWhatDiffersAndAGroupReplacesItsItems()
    {
        Push(PushCode.WholeInventory, """
            {'currencies':[{'type':'coins','value':5},{'type':'tokens','value':1}],'items':[{'type':'hat','items':[{'id':'a'}]}]}
            """);
        InventoryService.InventoryUpdate? update = null;
        Inventory.InventoryUpdated += told => update = told;

        Push(PushCode.InventoryChanges, """
            {'currencies':[{'type':'coins','value':5},{'type':'tokens','value':2},{'type':'none','value':0},{'type':'new','value':4}],
             'items':[{'type':'hat','items':[{'id':'b'}]}]}
            """);

        Assert.Equal(new() { ["tokens"] = 1, ["new"] = 0 }, update!.oldCurrencies);
        Assert.Equal(new() { ["tokens"] = 2, ["new"] = 4 }, update.currencies);
        Assert.Equal(("a", "b"), (update.oldItems["hat"].Single().id, Inventory.GetItemsOfType("hat").Single().id));
        Assert.Equal(new() { ["currency.none"] = 0 }, Inventory.GetCurrencies("currency.none", "unknown"));
    }

    [Fact]
    public void ItemsAreFoundByPrefixOrExactlyAndExpire()
    {
        Push(PushCode.WholeInventory, """
            {'items':[{'type':'avatar','items':[{'id':'a'},{'id':'old','expiration':1000}]},{'type':'avatarFrame','items':[{'id':'f'}]}]}
            """);

        Assert.Equal(["a", "f"], Inventory.GetItemsOfType("items.avatar").Select(static item => item.id));
        Assert.Equal("avatar", Assert.Single(Inventory.GetItems(["items.avatar", "avatar", "hat"])).Key);
        Assert.NotNull(Inventory.GetItem("avatar", "old"));
        Assert.Equal(3, Inventory.GetItemCount("items.", new() { now = DateTime.UnixEpoch.AddSeconds(1) }));
    }

    [Theory]
    [InlineData(PushCode.WholeInventory, "{'currencies':[{'type':'coins','value':1},{'type':'coins','value':2}]}")]
    [InlineData(PushCode.WholeInventory, "{'currencies':[{'type':'coins','value':1}],'items':[{'type':'hat'},{'type':'hat'}]}")]
    [InlineData(PushCode.InventoryChanges, "{'currencies':[{'type':'coins','value':1},{'type':'coins','value':2}]}")]
    [InlineData(PushCode.WholeUserData, "{'userdata':[{'type':'a','value':'1'},{'type':'a','value':'2'}]}")]
    [InlineData(PushCode.UserDataChanges, "{'userdata':[{'type':'a'")]
    public void APushThatFailsLeavesTheCopyAsItWas(int code, string content)
    {
        var (currencies, userdata) = (Inventory.GetCurrencies(), Userdata.GetData());

        Push(code, content);

        Assert.Single(errors.Texts);
        Assert.Equal(currencies, Inventory.GetCurrencies());
        Assert.Equal(userdata, Userdata.GetData());
    }

    [Fact]
    public void OnlyAWholeMapRemovesAKeyAndAChatMessageIsNoUserData()
    {
        Push(PushCode.UserDataChanges, "{'userdata':[{'type':'a','value':'1'}]}");
        Push(PushCode.UserDataChanges, "{'userdata':[{'type':'a','value':'2'}]}", senderId: "somebody");
        Assert.Equal((1, false), (Userdata.GetDataValue<int>("a"), Userdata.GetDataValue<bool>("isDev")));

        Push(PushCode.WholeUserData, "{'userdata':[{'type':'b','value':'-0.5'},{'type':'c','value':'1e3'}]}");

        Assert.Equal("", Userdata.GetDataValue("a"));
        Assert.Equal(
            "Cannot find userdata for type: a", Assert.Throws<KeyNotFoundException>(() => Userdata.GetDataValue<int>("a")).Message);
        Assert.Equal(new() { ["b"] = -0.5 }, Userdata.GetData<double>("a", "b", "c"));
        Assert.Throws<FormatException>(() => Userdata.GetDataValue<long>("b"));
    }

    void Push(int code, string content, string senderId = "")
    {
        rig.Line.Push(code, content.Replace('\'', '"'), senderId);
        stage.Step();
    }
}
