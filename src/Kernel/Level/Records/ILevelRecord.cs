namespace Kernel.Level;

/// <summary>An entry of a level file. Ids are unique over all objects and features of the level.</summary>
public interface ILevelRecord
{
    int ID { get; set; }

    /// <summary>Validates the record's references and values.</summary>
    void Check(LevelCheck check);
}
