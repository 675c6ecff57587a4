namespace Ostrel.Service.Media;

/// <summary>The parts of questions to the server that ask for pictures.</summary>
public static class MediaItemQueryDetails
{
    /// <summary>A picture with its texts in the language $langCode.</summary>
    public const string MediaItemContentDetails = """
        id
        content(langCode: $langCode) {
          langCode
          name
          description
          sourceUrl
          downloadUrl
          shareUrl
          copyrights {
            author
            url
          }
          thumbnails {
            fileName
            etag
            width
            height
            length
            contentType
          }
        }
        """;

    /// <summary>One picture by its id.</summary>
    public const string ImageMediaDetails = $$"""
        query imageItem($id: ImageID!, $langCode: LangCode) {
          image(id: $id) {
            {{MediaItemContentDetails}}
          }
        }
        """;
}
