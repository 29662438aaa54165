namespace Game.Economy.Purchasing;

static class SavedDocument
{
    /// <summary>
    /// Reads a document from the save folder. Returns <c>null</c> if it is missing, empty or damaged. A damaged one
    /// is kept aside, because it may be the only trace of a payment.
    /// </summary>
    public static T? Load<T>(string file, string tag, Func<T, bool> isValid)
        where T : class
    {
        if (!Persistence.Exists(file))
            return null;
        try
        {
            var text = Persistence.Load(file) ?? throw new IOException("The file cannot be opened");
            var document = string.IsNullOrWhiteSpace(text) ? null : Json.Deserialize<T>(text);
            return document == null || isValid(document)
                ? document
                : throw new InvalidDataException("An entry is incomplete");
        }
        catch (Exception ex)
        {
            Log.Error($"{tag} Exception while reading: {ex.Reason()} {file} is kept as {Persistence.KeepAside(file)}");
            Persistence.Save(file, "");
            return null;
        }
    }
}
