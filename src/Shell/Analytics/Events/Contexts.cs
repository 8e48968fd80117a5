namespace Harbinet.Analytics.Events;

public sealed record AdvCtx(
    string? advertising_id = null, string? attribution_campaign = null, string? attribution_type = null, bool is_tracking = false)
    : AnalyticsContext
{
    public static AdvCtx Instance => new();
    public static AdvCtx GetWith(
        string? advertising_id = null, string? attribution_campaign = null, string? attribution_type = null, bool is_tracking = false) =>
        new(advertising_id, attribution_campaign, attribution_type, is_tracking);
    public AdvCtx WithAdvertisingId(string? value) => this with { advertising_id = value };
    public AdvCtx WithAttributionCampaign(string? value) => this with { attribution_campaign = value };
    public AdvCtx WithAttributionType(string? value) => this with { attribution_type = value };
    public AdvCtx WithIsTracking(bool value) => this with { is_tracking = value };
}

public sealed record AppCtx(string bundle, string v) : AnalyticsContext
{
    public static AppCtx GetWith(string bundle, string v) => new(bundle, v);
}

public sealed record DeviceCtx(string id, string lang, string model, DeviceCtx_OsName os_name, string os_version) : AnalyticsContext
{
    public static DeviceCtx GetWith(string id, string lang, string model, DeviceCtx_OsName os_name, string os_version) =>
        new(id, lang, model, os_name, os_version);
}

public enum DeviceCtx_OsName { iOS, Android, WebGL, Windows, OSX, Unknown }

public sealed record FeatureCtx(string id) : AnalyticsContext
{
    public static FeatureCtx GetWith(string id) => new(id);
}

public sealed record TestingCtx(TestingCtx_Tests[] tests) : AnalyticsContext
{
    public static TestingCtx GetWith(TestingCtx_Tests[] tests) => new(tests);
}

public readonly record struct TestingCtx_Tests(string name, string variant);

public sealed record ScreenCtx(ScreenCtx_Orientation orientation) : AnalyticsContext
{
    public static ScreenCtx GetWith(ScreenCtx_Orientation orientation) => new(orientation);
}

public enum ScreenCtx_Orientation { landscape, portrait }

public sealed record AudienceCtx(string[] audiences) : AnalyticsContext
{
    public static AudienceCtx GetWith(string[] audiences) => new(audiences);
}

public sealed record NetworkCtx(NetworkCtx_ConnType conn_type) : AnalyticsContext
{
    public static NetworkCtx GetWith(NetworkCtx_ConnType conn_type) => new(conn_type);
}

public enum NetworkCtx_ConnType { none, carrier, local }

public sealed record AdditionalCtx(string props) : AnalyticsContext
{
    public static AdditionalCtx GetWith(string props) => new(props);
}
