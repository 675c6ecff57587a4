using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Where and when a photo was taken, and the way to that sky.</summary>
public sealed class PhotoInfoControl : Control
{
    // Set by the template.
    public Control Row { get; set; } = null!;
    public SpriteText LocationText { get; set; } = null!;
    public SpriteText DateText { get; set; } = null!;
    public Button InSkyButton { get; set; } = null!;

    public Action? OpenInSky { get; set; }

    public void Init(GeneralMetadata photo)
    {
        LocationText.Text = MetadataConstructor.CreateLocation(photo).FormatLocation();

        // To the second that the sky's clock has shown.
        DateText.Text = AstroDateFormatter.FormatMoment(new(photo.Jd, LocationProvider.LocationTimeZone(MetadataConstructor.CreateUserLocation(photo))),
            DateTimeFormatterStyle.Long, DateTimeFormatterStyle.Long);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        InSkyButton.OnButtonClick = _ => OpenInSky?.Invoke();
    }
}
