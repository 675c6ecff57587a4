using System.Globalization;
using Ostrel.Astronomy;
using Ostrel.Network;

namespace Ostrel.Sky;

/// <summary>Brings elements and descriptions of small bodies from the document server into the older catalogue.</summary>
/// <remarks>Belongs to the main thread. Each question ends with its event in a later frame, also without a server.</remarks>
public sealed partial class EllipticalObjectsLoader : IObjectsLoader
{
    private const int NoId = int.MinValue;

    // The documents of one day: keys are lists that begin with its number.
    private const string RequestEphemerisUrlPattern = "{0}/ostrel-horizons/_design/ephemeris/_view/by_jd?start_key=%5B{1}%5D&end_key=%5B{1},%7B%7D%5D";
    private const string RequestInfoUrlPattern = "{0}/ostrel-horizons/_design/objects/_view/by_name";

    public event Action<SkyObject?>? ObjectUpdated;
    public event Action<SkyObjectType, IEnumerable<SkyObject>?>? ObjectsUpdated;

    private static SkyObjectsDataProvider? Catalogue => ServiceInitializer.Instance<SkyObjectsDataProvider>();
    private static SolarObject Sun => ServiceInitializer.Instance<IObjects>()?.Sun ?? SolarConstructor.CreateBaseSun(PrimaryPlanets.CreateSun());
    private static string EphemerisUrl =>
        string.Format(CultureInfo.InvariantCulture, RequestEphemerisUrlPattern, Paths.CouchServerURL, Math.Floor(TimeUtils.GetNowJD()));
    private static string InfoUrl => string.Format(CultureInfo.InvariantCulture, RequestInfoUrlPattern, Paths.CouchServerURL);
    private static string EphemerisFile => Path.Combine(Paths.TemporaryCachePath, "server_objects_elements");
    private static string InfoFile => Path.Combine(Paths.TemporaryCachePath, "server_objects_info");

    public void RequestUpdate() => Request(SkyObjectType.None, NoId);
    public void RequestUpdate(SkyObjectType type) => Request(type, NoId);
    public void RequestUpdate(SkyObject skyObject) => Request(skyObject.Type, skyObject.Id);

    private void Request(SkyObjectType type, int id)
    {
        Log.Info($"EllipticalObjectsLoader.RequestUpdate: url: {EphemerisUrl} path: {EphemerisFile}");
        if (Versions.IsNewVersionLaunch)
        {
            Log.Info("EllipticalObjectsLoader.ClearEphemerisFiles");
            Utils.DeleteFileSafe(EphemerisFile);
            ForgetElements();
        }
        DownloadFile.LoadWithEtag(EphemerisUrl, EphemerisFile, elements =>
        {
            if (elements != DownloadFile.DownloadStatus.Complete)
                End(type, id, isNew: false);
            else
                DownloadFile.LoadWithEtag(InfoUrl, InfoFile, info =>
                {
                    var isNew = info is DownloadFile.DownloadStatus.Complete or DownloadFile.DownloadStatus.NotModified && ParseData();

                    // They would count as known and stay unread until they change.
                    if (!isNew)
                        ForgetElements();
                    End(type, id, isNew);
                });
        });
    }

    private static void ForgetElements() => Utils.DeleteFileSafe(EphemerisFile + ".etag");

    /// <summary>Tells the catalogue's bodies, not those that have just come: they are in the same elements.</summary>
    private void End(SkyObjectType type, int id, bool isNew)
    {
        if (type == SkyObjectType.None)
            foreach (var kind in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Comet, SkyObjectType.Asteroid, SkyObjectType.Dwarf])
                Tell(kind);
        else if (id < 0)
            Tell(type);
        else
            ObjectUpdated?.Invoke(isNew ? SolarConstructor.CreateElliptical(Catalogue?.Get<Data.SkyObject>((type, id)), Sun) : null);

        void Tell(SkyObjectType kind) =>
            ObjectsUpdated?.Invoke(kind, isNew && Catalogue is { } catalogue ? SolarConstructor.CreateEllipticals(kind, catalogue, Sun) : []);
    }
}
