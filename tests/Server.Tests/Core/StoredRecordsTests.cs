using System.Runtime.CompilerServices;
using Harbinet.DataModel.Implementation;
using Harbinet.Events;
using Harbinet.Foundation;
using Harbinet.FTUE;
using Harbinet.Players;
using Harbinet.Server.Clubs;
using Harbinet.Server.ClubWar;
using Harbinet.Server.Matches;
using Harbinet.Server.Race;
using Harbinet.Server.Store;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Harbinet.Sorvel.Purchasing;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.Tests;

/// <summary>
/// Players' records are stored under the names of their classes and fields. One that is renamed would read as empty, and the
/// players' values would be lost without an error. So the names stand in stored-records.txt, too, and with them the tables' columns: one
/// that is written into a step that has shipped is missing from every database there is.
/// </summary>
public sealed class StoredRecordsTests
{
    /// <summary>
    /// The records that lie as JSON in tables of their own, or as a text in user data, items and chats; and the server's settings.
    /// </summary>
    static readonly Type[] Others =
    [
        typeof(ClubState), typeof(WarClub), typeof(TowerClubWarLeaderboardData),
        typeof(MatchRecord), typeof(PurchaseTerms), typeof(CompletePurchaseResponse),
        typeof(RaceResult), typeof(CalendarEntry), typeof(UserMissionData),
        typeof(FTUEProgression), typeof(ExternalIds), typeof(MedalItemProperty),
        typeof(ChatTextMessage), typeof(ChatEmojiMessage), typeof(ChatSpecialMessageContent), typeof(ClubChatMessageSystemContent),
        typeof(ServerSettings),
    ];

    [Fact]
    public void WhatPlayersHaveStoredKeepsItsNames()
    {
        var (known, now) = (File.ReadAllLines(ListPath()), Describe());
        var fresh = Path.Combine(Path.GetTempPath(), $"stored-records-{Environment.UserName}.txt");
        File.WriteAllLines(fresh, now);

        Assert.True(known.SequenceEqual(now), $"""
            The fields of stored records have changed:
            {string.Join('\n', known.Except(now).Select(static line => "  no more: " + line).Concat(now.Except(known).Select(static line => "  new:     " + line)))}
            If a field was renamed, [Stored("old name")] before it still reads what players have. A class is stored under its own name, and keeps it.
            What is new in the tables needs a step of its own, such as "alter table … add column …" after the last one in setup.Tables: existing
            databases never see a change of a step that they have taken.
            Tables that go need such a last step, too: without their setup.Tables, the server refuses every database that has them.
            If all of this is meant: cp {fresh} {Path.GetFullPath(ListPath())}
            """);
    }

    /// <summary>A line for each field, such as "Wallet.coins : Int64", and for each column, such as "table accounts.name : TEXT".</summary>
    static string[] Describe()
    {
        var seen = new HashSet<Type>();
        foreach (var type in RecordNames.In(typeof(Caller).Assembly).Concat(Others))
            Follow(type);
        using var server = new LocalServer();
        var columns = server.Run(static core => core.Database.Query<string>($"""
            select 'table ' || tables.name || '.' || columns.name || ' : ' || columns.type
            from sqlite_master tables join pragma_table_info(tables.name) columns where tables.type = 'table' and tables.name not like 'sqlite_%'
            """));
        return
        [
            .. seen.SelectMany(type =>
                RecordShape.Of(type).Fields.Select(field => $"{NameOf(type)}.{field.Key} : {NameOf(field.Field.FieldType)}"))
                .Concat(columns).Order(StringComparer.Ordinal),
        ];

        void Follow(Type type)
        {
            if (type.HasElementType)
                Follow(type.GetElementType()!);
            foreach (var part in type.GetGenericArguments())
                Follow(part);
            if (!type.HasElementType && RecordShape.IsRecord(type) && seen.Add(type))
                foreach (var (_, field) in RecordShape.Of(type).Fields)
                    Follow(field.FieldType);
        }
    }

    static string NameOf(Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(NameOf))}>"
        : type.IsNested ? $"{type.DeclaringType!.Name}.{type.Name}" : type.Name;

    static string ListPath([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "stored-records.txt");
}
