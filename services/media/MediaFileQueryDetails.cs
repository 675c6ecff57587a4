namespace Ostrel.Service.Media;

/// <summary>The part of a question to the server that asks for stored files.</summary>
public static class MediaFileQueryDetails
{
    /// <summary>Takes the place of "MediaFileFragment".</summary>
    public const string MediaFileFragmentDetails = """
        fragment mediaFile on MediaFile {
          fileName
          etag
          width
          height
          length
          contentType
        }
        """;
}
