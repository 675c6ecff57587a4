using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Service.Links;

/// <summary>Asks the server what the link of a page means for the program. The answer is one of the program's own links.</summary>
public sealed class InstallReferrerManager
{
    // The server knows these texts sign by sign.
    private const string RegisterAppFirstOpenDetails =
        "\n\t\t\tmutation registerAppFirstOpen($input: RegisterAppFirstOpenInput!) {\n\t\t\t\tregisterAppFirstOpen(input: $input) {"
        + "\n\t\t\t\t\tcommand\n\t\t\t\t}\n\t\t\t}\n\t\t";

    private const string RegisterAppOpenWithDeepLinkDetails =
        "\n\t\t\tmutation registerAppOpenWithDeepLink($input: RegisterAppOpenWithDeepLinkInput!) {\n\t\t\t\tregisterAppOpenWithDeepLink(input: $input) {"
        + "\n\t\t\t\t\tcommand\n\t\t\t\t}\n\t\t\t}\n\t\t";

    private readonly IServiceStates? _states = ServiceInitializer.Instance<IServiceStates>();

    public InstallReferrerManager()
    {
        Plugin.Error += static code => Log.Info($"InstallReferrerManager.OnError: {code}");
        Plugin.InstallReferrerReceived += OnInstallReferrerReceived;
    }

    public delegate void InstalledByURLEventHandler(string url);

    /// <summary>The server has answered with a link to carry out.</summary>
    public event InstalledByURLEventHandler? InstalledByURL;

    public InstallReferrerPlugin Plugin { get; } = new();

    /// <summary>The first start of all asks what led to the installation.</summary>
    public void Init()
    {
        if (Versions.IsNewVersionLaunch && Versions.PreviousVersion == new Version(0, 0))
            Plugin.Request();
    }

    /// <summary>The link of a page has opened the program.</summary>
    public void RegisterAppOpenWithDeepLink(string url)
    {
        Log.Info("InstallReferrerManager.RegisterAppOpenWithDeepLink");
        Register(url, "registerAppOpenWithDeepLink", RegisterAppOpenWithDeepLinkDetails);
    }

    private void OnInstallReferrerReceived(string url, long clickTime, long installTime, bool experienceLaunch)
    {
        Log.Info($"InstallReferrerManager.OnInstallReferrerReceived: url: {url}, click: {clickTime}, install: {installTime}, experience: {experienceLaunch}");
        Log.Info("InstallReferrerManager.RegisterFirstLaunch");
        Register(url, "registerAppFirstOpen", RegisterAppFirstOpenDetails);
    }

    private void Register(string url, string name, string text)
    {
        if (_states == null || !_states.HasServer(RequestType.Main))
        {
            Log.Info($"No server tells what this link means: {url}");
            return;
        }

        var variables = new JsonObject { ["input"] = new JsonObject { ["link"] = url.Length == 0 ? null : url } };
        QueryPool.Post(new(name, text, (_, status, json) =>
        {
            Log.Info($"InstallReferrerManager.RegisterUrl: url: {url}, json: {Json.Serialize(json)}, status: {status}");
            if (status == QueryRequest.Status.Complete && JsonHelper.ParseString((json as JsonObject)?["command"]) is { Length: > 0 } command)
                InstalledByURL?.Invoke(command);
        }), variables, _states);
    }
}
