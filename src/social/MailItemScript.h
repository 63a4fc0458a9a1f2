#pragma once

#include "records/gs_mail.h"
#include "ui/QVBaseCellScript.h"

class Label;
class Sprite;

// One mail in the list. Its check box selects it, so that several can be deleted at once.
class MailItemScript : public QVBaseCellScript {
public:
	void SetDisplay(const RecordRef<GSProto::MailUnit> &data);
	void SetNormal() override;
	void SetHightLight() override;

	const RecordRef<GSProto::MailUnit> &GetMailUnitData() const { return mData; }
	bool GetSelectState() const { return bIsSelect; }
	void SetSelectBoxState(bool isSelected);

private:
	void OnSelectBoxClick() { SetSelectBoxState(!bIsSelect); }

	// Filled in by the template.
	Ref<Sprite> mBg;
	Ref<Sprite> mMailState;
	Ref<Sprite> mSelectBox;
	Ref<Label> mTitle;
	Ref<Label> mDate;

	RecordRef<GSProto::MailUnit> mData;
	bool bIsSelect = false;

	DESCRIBED(MailItemScript, QVBaseCellScript)
};
