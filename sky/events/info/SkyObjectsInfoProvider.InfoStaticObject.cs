namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>An object that stands still among the stars.</summary>
    private abstract class InfoStaticObject(Data.SkyObject record) : InfoSkyObject(record)
    {
        /// <summary>The figures that all of them have.</summary>
        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator) => key switch
        {
            "TIME" => FormatMoment(date),
            "RA" => FormatUtils.HourToString(((StaticObject)thisSkyObject).Ra),
            "DEC" => FormatUtils.DegreeToString(((StaticObject)thisSkyObject).Dec, true),
            "AZM" => FormatUtils.DegreeToString(thisSkyObject.GetAzimuth(date.Jd, navigator), true),
            "ALT" => FormatUtils.DegreeToString(thisSkyObject.GetAltitude(date.Jd, navigator), true),
            _ => null,
        };

        /// <summary>Parsecs and light-years.</summary>
        protected static string FormatDistance(double parsecs) =>
            FormatUtils.FormatDistancePC(parsecs) + " / " + FormatUtils.FormatDistanceLY(parsecs * FormatUtils.PC2LY);

        protected static string? FormatConstellation(int? id, SkyObjectsDataProvider provider) =>
            id is { } number && provider.Get<Data.Constellation>((SkyObjectType.Constellation, number)) is { Name: not null } record
                ? ConstellationName(record)
                : null;
    }
}
