namespace Harbinet.Server.Store;

/// <summary>A purchase from its start on.</summary>
/// <param name="Product">Null unless it is paid with real money.</param>
/// <param name="Answer">There once it is completed.</param>
sealed record Purchase(
    string Id, string PurchasableId, string? Product, PurchaseTerms Terms, DateTime Started, string? OrderId = null, string? Answer = null);

/// <summary>What was agreed at the start, for all units together.</summary>
sealed record PurchaseTerms(int amount, PaymentAmount[] costs, RewardAmount[] rewards);

/// <summary>The table of all purchases. A player finds only their own.</summary>
readonly struct Purchases(Database database)
{
    public const string Schema = """
        create table purchases(
            id text primary key,
            account text not null references accounts on delete cascade,
            purchasable text not null,
            product text,
            terms text not null,
            started integer not null,
            abandoned integer not null default 0,
            order_id text unique,
            answer text);
        create index purchases_of_account on purchases(account);
        create index purchases_unfinished on purchases(started) where answer is null and product is null;
        """;

    public const string IndexForClearing = """
        drop index purchases_unfinished;
        create index purchases_for_game_money on purchases(started) where product is null;
        """;

    /// <summary>Nobody has so many under way.</summary>
    const int MostUnfinished = 50;

    /// <summary>So many of those for game money are kept. A game asks for an answer again soon, or never.</summary>
    const int MostFinished = 50;

    const int RowsPerSlice = 200;

    public Purchase Add(Caller player, Purchase purchase)
    {
        database.Execute($"""
            delete from purchases where id in
                (select id from purchases where account = {player.Id} and answer is null order by started desc limit -1 offset {MostUnfinished})
            """);
        database.Execute($"""
            insert into purchases(id, account, purchasable, product, terms, started)
            values({purchase.Id}, {player.Id}, {purchase.PurchasableId}, {purchase.Product}, {RecordJson.WriteSet(purchase.Terms)}, {purchase.Started})
            """);
        return purchase;
    }

    public Purchase? Find(Caller player, string? id) => database
        .Query<(string Purchasable, string? Product, string Terms, long Started, string? Order, string? Answer)>(
            $"select purchasable, product, terms, started, order_id, answer from purchases where id = {id} and account = {player.Id}")
        .Select(row => new Purchase(id!, row.Purchasable, row.Product, RecordJson.Read<PurchaseTerms>(row.Terms),
            new(row.Started, DateTimeKind.Utc), row.Order, row.Answer))
        .FirstOrDefault();

    public Purchase? PaidBy(Caller player, string orderId) =>
        Find(player, database.First<string>($"select id from purchases where order_id = {orderId}"));

    /// <summary>The purchasable of each purchase for real money that has been neither paid nor given up.</summary>
    public IEnumerable<string> BeingPaid(Caller player, DateTime since) => database.Query<string>($"""
        select purchasable from purchases
        where account = {player.Id} and answer is null and not abandoned and product is not null and started > {since}
        """);

    public bool IsUsed(string orderId) => database.First<long>($"select 1 from purchases where order_id = {orderId}") == 1;

    public void Finish(Caller player, Purchase purchase, string? orderId, string answer)
    {
        database.Execute($"update purchases set order_id = {orderId}, answer = {answer}, abandoned = 0 where id = {purchase.Id}");
        database.Execute($"""
            delete from purchases where id in (select id from purchases where account = {player.Id} and answer is not null and product is null
                order by started desc limit {RowsPerSlice} offset {MostFinished})
            """);
    }

    /// <summary>Marks those for real money that weren't paid: of one product, or of all. False when there were none.</summary>
    public bool Abandon(Caller player, string? product) => database.Execute($"""
        update purchases set abandoned = 1
        where account = {player.Id} and answer is null and not abandoned and product = coalesce({product}, product)
        """) > 0;

    /// <summary>Those for real money stay: their receipt may come at any time.</summary>
    /// <returns>Whether there may be more.</returns>
    public bool ClearSome(DateTime before) => database.Execute($"""
        delete from purchases where id in (select id from purchases where product is null and started < {before} limit {RowsPerSlice})
        """) == RowsPerSlice;
}
