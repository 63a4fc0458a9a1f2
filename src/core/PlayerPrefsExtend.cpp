#include "core/PlayerPrefsExtend.h"

#include "engine/Preferences.h"
#include "engine/Text.h"

namespace {
std::string KeyOf(std::string_view name, const FieldInfo &field)
{
	return std::string(name) + "." + field.name;
}

bool IsText(const FieldInfo &field)
{
	return field.type == FieldType::Text;
}

// Calls `visit` for each field that is saved. Lists and records within the record are not.
template <class Visit>
void ForEachKept(const RecordInfo &info, Visit visit)
{
	for (const FieldInfo &field : info.fields)
		if (field.rule != FieldRule::Repeated && field.type <= FieldType::Text)
			visit(field);
}
}

void PlayerPrefsExtend::Save(std::string_view name, const AnyRecord &o)
{
	ForEachKept(o.Info(), [&](const FieldInfo &field) {
		Preferences::SetText(KeyOf(name, field), IsText(field) ? o.Text(field.name) : ToText(o.Number(field.name)));
	});
}

void PlayerPrefsExtend::Read(std::string_view name, AnyRecord o)
{
	ForEachKept(o.Info(), [&](const FieldInfo &field) {
		const std::string key = KeyOf(name, field);
		if (IsText(field))
			o.SetText(field.name, Preferences::GetText(key, o.Text(field.name)));
		else if (std::optional<double> number = TryReadDecimal(Preferences::GetText(key)))
			o.SetNumber(field.name, *number);
	});
}

void PlayerPrefsExtend::Forget(std::string_view name, const RecordInfo &info)
{
	ForEachKept(info, [&](const FieldInfo &field) { Preferences::Delete(KeyOf(name, field)); });
}
